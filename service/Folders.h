#pragma once

// The checkout that the service was built in. In a file of its own, so that a compiler cache can share the
// rest.
extern const char* const projectFolder;
