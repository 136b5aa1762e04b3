// On a phone the system hands links and back presses to the router itself; only a browser needs help.
export {};
