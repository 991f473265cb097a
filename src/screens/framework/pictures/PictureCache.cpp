/*
 * Turns an address into the path of its picture: the data folder, the cache's own folder, then a
 * hash of the normalized address.
 */
#include "screens/framework/pictures/PictureCache.h"

#include "base/Crypto.h"
#include "base/Folders.h"
#include "net/HttpAddress.h"

std::string PictureCache::GetFolder() const { return Folders::GetData() + "/" + mFolderName; }

std::string PictureCache::GetFile(const std::string& url) const {
    return GetFolder() + "/" + CreateMD5(HttpAddress::Normalize(url));
}

std::string PictureCache::CreateMD5(const std::string& text) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string name;
    // The byte 0xAF, 175, gives 10 and 15, so "AF".
    for (const unsigned char byte : Crypto::GetMd5(text)) name += {digits[byte / 16], digits[byte % 16]};
    return name;
}
