/*
 * Makes the version text that the build defines available as a constant.
 */
#include "program/ProgramVersion.h"

const char* const programVersion = PROGRAM_VERSION;
