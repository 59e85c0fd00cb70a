#pragma once
#include "menus/promotions/crosspromo/KVXPDownloadManager.h"
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"
#include "menus/promotions/crosspromo/KVXPromoTexturePool.h"

// The cache of the cross-promotion. Keeps the last list of adverts, and their pictures on disk and in memory.
// Owned by KVXPromo.
class KVXPResourceManager {
public:
    static constexpr std::string_view DESTINATION_FOLDER = "grid", META_FILENAME = "settings.json";

    // `onPicturesEnded` is called when the last pending download of a picture has ended, with or without success.
    KVXPResourceManager(std::string_view persistentDataPath, std::function<void()> onPicturesEnded);

    bool HasPendingDownloads() const { return m_downloadManager.HasPendingDownloads(); }

    // Downloads the list of adverts. Any reply replaces the list in the cache. If there is no reply, the list is kept.
    void DownloadMetaData(std::string address, std::function<void(bool succeeded)> onEnd);
    std::string RequestMetaData() const; // the cached metadata: a list of adverts as JSON text; may be empty
    // Deletes pictures that no advert uses, and downloads missing ones.
    void VerifyAdResources(std::span<const KVXPromoAd> ads);

    // Returns null if the pool is full, or if the file is missing. A missing file is then downloaded.
    Ref<Sprite> RequestIconTexture(const KVXPromoTexture& icon) { return HandleTextureRequest(m_iconImagePool, icon); }
    Ref<Sprite> RequestFullScreenTexture(const KVXPromoTexture& picture) {
        return HandleTextureRequest(m_mainImagePool, picture);
    }
    void ReleaseIconTexture(Ref<Sprite> sprite) { m_iconImagePool.ReleaseResource(sprite); }
    void ReleaseFullScreenTexture(Ref<Sprite> sprite) { m_mainImagePool.ReleaseResource(sprite); }
    // Allows new downloads of pictures whose download has failed. Without this call, each picture is requested only
    // once.
    void AllowNewAttempts() { m_attempted.clear(); }

private:
    std::string PathOf(std::string_view name) const;
    void FetchIfMissing(const KVXPromoTexture& picture);
    Ref<Sprite> HandleTextureRequest(KVXPromoTexturePool& pool, const KVXPromoTexture& picture);

    std::string m_localFolder;
    std::function<void()> m_onPicturesEnded;
    KVXPromoTexturePool m_iconImagePool{8}, m_mainImagePool{3};
    std::set<std::string> m_attempted;
    KVXPDownloadManager m_downloadManager;
};
