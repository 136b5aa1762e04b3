// On a phone the system hands the launch link to the router itself; only a browser needs help.
export {};
