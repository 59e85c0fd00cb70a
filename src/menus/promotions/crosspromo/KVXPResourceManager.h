#pragma once
#include "menus/promotions/crosspromo/KVXPDownloadManager.h"
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"
#include "menus/promotions/crosspromo/KVXPromoTexturePool.h"

// The cache of the cross-promotion: the last good list of adverts, and their pictures on disk and in memory. KVXPromo
// owns it.
class KVXPResourceManager {
public:
    static constexpr std::string_view DESTINATION_FOLDER = "grid", META_FILENAME = "settings.json";

    // `onPicturesEnded` hears whenever the last pending download of a picture has ended, well or not.
    KVXPResourceManager(std::string_view persistentDataPath, std::function<void()> onPicturesEnded);

    bool HasPendingDownloads() const { return m_downloadManager.HasPendingDownloads(); }

    // The copy in the cache is replaced only by a text that `isFit`.
    void DownloadMetaData(std::string address, std::function<bool(std::string_view text)> isFit,
                          std::function<void(bool succeeded)> onEnd);
    std::string RequestMetaData() const; // empty without a copy
    // Deletes the pictures that no advert has, and fetches those that are missing.
    void VerifyAdResources(std::span<const KVXPromoAd> ads);

    // None while its pool is full, or its file is missing: then that is fetched.
    Ref<Sprite> RequestIconTexture(const KVXPromoTexture& icon) { return HandleTextureRequest(m_iconImagePool, icon); }
    Ref<Sprite> RequestFullScreenTexture(const KVXPromoTexture& picture) {
        return HandleTextureRequest(m_mainImagePool, picture);
    }
    void ReleaseIconTexture(Ref<Sprite> sprite) { m_iconImagePool.ReleaseResource(sprite); }
    void ReleaseFullScreenTexture(Ref<Sprite> sprite) { m_mainImagePool.ReleaseResource(sprite); }
    // A picture is asked for once between two calls of this: the end of a failed download must not start the next.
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
