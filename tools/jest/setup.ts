// Packages that can't load outside a phone are mocked here, each once.
