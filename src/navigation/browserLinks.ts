// On a phone the system hands every link to the router's own hook; only a browser needs help.
export {};
