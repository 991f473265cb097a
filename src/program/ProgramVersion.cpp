#include "program/ProgramVersion.h"

#include "net/HttpClient.h"

const char* const programVersion = PROGRAM_VERSION;

namespace {

// Some servers turn away who doesn't say this.
const bool isNamed = (HttpClient::SetUserAgent("PictureBooks/" PROGRAM_VERSION), true);

}  // namespace
