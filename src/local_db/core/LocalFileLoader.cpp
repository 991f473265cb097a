#include "local_db/core/LocalFileLoader.h"

#include "api/engine/ServiceSettings.h"
#include "base/Base64.h"
#include "base/Crypto.h"
#include "base/Files.h"
#include "local_db/core/DatabaseMessageHandler.h"

namespace {

const std::string& GetKey() { return ServiceSettings::Get().fileKey; }

std::string DecryptIfEncrypted(std::string text) {
    const auto bytes = FromBase64(text);
    auto decrypted = bytes ? Crypto::Decrypt(*bytes, GetKey(), Crypto::Mode::Chained) : std::nullopt;
    return decrypted ? std::move(*decrypted) : std::move(text);
}

}  // namespace

std::optional<std::string> LocalFileLoader::GetData(const std::string& path) {
    if (!Files::Exists(path)) {
        DatabaseMessageHandler::LogWarning("File not found", Model::ErrorCode::Exception);
        return "";
    }
    auto text = Files::Read(path);
    if (!text) return {};
    return DecryptIfEncrypted(std::move(*text));
}

bool LocalFileLoader::SaveData(const std::string& path, const std::string& text) {
    if (!Files::Write(path, ToBase64(Crypto::Encrypt(text, GetKey(), Crypto::Mode::Chained)))) return false;
    DatabaseMessageHandler::LogDebug("Data saved to: " + path);
    return true;
}
