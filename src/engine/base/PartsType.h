#pragma once

#include "base/FieldType.h"

// In scene files a colour or vector is one text; documents hold it as a record of its parts. Gives that
// record's type for the type of a colour or vector, and any other type as it is.
const FieldType& WithParts(const FieldType& type);
