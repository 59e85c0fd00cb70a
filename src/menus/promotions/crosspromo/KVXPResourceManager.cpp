#include "menus/promotions/crosspromo/KVXPResourceManager.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include "menus/promotions/crosspromo/KVXPromo.h"

namespace {

bool IsPicture(const std::string& path) { return Picture::Decode(Files::Read(path).value_or("")).has_value(); }

}

KVXPResourceManager::KVXPResourceManager(std::string_view persistentDataPath, std::function<void()> onPicturesEnded)
    : m_localFolder(Paths::Join(persistentDataPath, DESTINATION_FOLDER)), m_onPicturesEnded(std::move(onPicturesEnded)),
      m_downloadManager(persistentDataPath) {
    (void)Files::CreateFolder(m_localFolder);
}

std::string KVXPResourceManager::PathOf(std::string_view name) const { return Paths::Join(m_localFolder, name); }

void KVXPResourceManager::DownloadMetaData(std::string address, std::function<void(bool)> onEnd) {
    m_downloadManager.StartDownload(
        {.address = std::move(address), .destination = PathOf(META_FILENAME), .onEnd = std::move(onEnd)});
}

std::string KVXPResourceManager::RequestMetaData() const { return Files::ReadText(PathOf(META_FILENAME)).value_or(""); }

void KVXPResourceManager::VerifyAdResources(std::span<const KVXPromoAd> ads) {
    std::set<std::string, std::less<>> wanted{std::string(META_FILENAME)};
    for (const KVXPromoAd& ad : ads)
        for (const KVXPromoTexture* picture : {&ad.IconTexture, &ad.FullScreenTexture}) {
            wanted.insert(picture->LocalFileName());
            FetchIfMissing(*picture);
        }
    for (const std::string& path : Files::List(m_localFolder).value_or(std::vector<std::string>()))
        if (!wanted.contains(Paths::FileName(path))) (void)Files::Delete(path);
}

void KVXPResourceManager::FetchIfMissing(const KVXPromoTexture& picture) {
    const std::string name = picture.LocalFileName();
    if (Files::Exists(PathOf(name)) || !m_attempted.insert(name).second) return;
    const auto onEnd = [this, name](bool succeeded) {
        KVXPromo::DebugLog("KVXPromo : Download of {} {}", name, succeeded ? "succeeded" : "failed");
        if (!HasPendingDownloads()) m_onPicturesEnded();
    };
    m_downloadManager.StartDownload(
        {.address = picture.URL, .destination = PathOf(name), .isFit = &IsPicture, .onEnd = onEnd});
}

Ref<Sprite> KVXPResourceManager::HandleTextureRequest(KVXPromoTexturePool& pool, const KVXPromoTexture& picture) {
    const std::string name = picture.LocalFileName();
    if (const Ref<Sprite> loaded = pool.GetTextureFromResource(name)) return loaded;
    if (!pool.PoolHasFreeSpace()) return {};

    if (const Result<std::string> bytes = Files::Read(PathOf(name))) {
        const Result<Ref<Texture>> texture = Texture::Decode(*bytes);
        if (texture) return pool.AddResource(name, **texture);
        KVXPromo::DebugLog("KVXPromo : {} is no picture: {}", name, texture.error());
        (void)Files::Delete(PathOf(name));
    }
    FetchIfMissing(picture);
    return {};
}
