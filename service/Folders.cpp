/*
 * Turns the macro PROJECT_FOLDER into the one constant that others link to.
 */
#include "Folders.h"

const char* const projectFolder = PROJECT_FOLDER;
