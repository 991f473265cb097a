#include "local_db/core/LocalFileLoader.h"

#include "api/engine/ServiceSettings.h"
#include "base/Base64.h"
#include "base/Crypto.h"
#include "base/Files.h"
#include "local_db/core/DatabaseMessageHandler.h"

namespace {

const std::string& GetKey() { return ServiceSettings::Get().fileKey; }

std::optional<std::string> Decrypt(std::string text) {
    auto bytes = FromBase64(std::move(text));
    return bytes ? Crypto::Decrypt(std::move(*bytes), GetKey(), Crypto::Mode::Chained) : std::nullopt;
}

}  // namespace

std::optional<std::string> LocalFileLoader::GetData(const std::string& path) {
    if (!Files::Exists(path)) {
        DatabaseMessageHandler::LogWarning("File not found", Model::ErrorCode::Exception);
        return "";
    }
    auto text = Files::Read(path);
    if (!text) return {};
    // A large table is in memory only once; the rare one that is not encrypted is read again.
    auto decrypted = Decrypt(std::move(*text));
    return decrypted ? std::move(decrypted) : Files::Read(path);
}

bool LocalFileLoader::SaveData(const std::string& path, const std::string& text) {
    if (!Files::Write(path, ToBase64(Crypto::Encrypt(text, GetKey(), Crypto::Mode::Chained)))) return false;
    DatabaseMessageHandler::LogDebug("Data saved to: " + path);
    return true;
}
