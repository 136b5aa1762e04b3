// Android scales texts by itself; only a browser needs help.
export {};
