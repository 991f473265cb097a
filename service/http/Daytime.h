#pragma once

// Tells the time to whoever connects to this port of 127.0.0.2, as a public daytime server does, until the
// program ends. On an address of its own it can share the service's port number. Throws when that is taken.
void ServeDaytime(int port);
