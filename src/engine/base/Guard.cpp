/*
 * Rethrows the exception being handled to learn its type, so it must be called from within a catch
 * block.
 */
#include "base/Guard.h"

#include <exception>
#include <string>

#include "base/Logging.h"

void LogEscapedError(std::string_view source) noexcept {
    try {
        throw;
    } catch (const std::exception& error) {
        LogError(std::string(source) + ": " + error.what());
    } catch (...) {
        LogError(std::string(source) + ": unknown error");
    }
}
