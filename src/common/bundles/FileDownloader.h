#pragma once
#include "core/Engine.h"

// Knows the addresses of the content network and of single files on servers, and fetches such a file as text. Whoever
// asks owns the downloader.
class FileDownloader : public Tracked {
public:
    ENUMERATION(Files, Time)

    static std::string GetUrl(Files file);
    static std::string GetCdnAssetBundlesURL();
    static std::string GetCdnExternalAssetBundlesURL() { return GetCdnAssetBundlesURL() + "external/"; }
    static std::string GetCdnDownloadableAssetBundlesURL() { return GetCdnAssetBundlesURL() + "downloadable/"; }

    // The same place by an address that no cache on the way knows.
    static std::string PastCaches(std::string_view address);

    // Makes one attempt, once the save is loaded and no run goes on. The local copy serves where a later one fails.
    FileDownloader(Files file, bool keepAndUseLocalCopy);

    Ref<Running> Loading() const { return m_loading; }
    const Result<std::string>& Text() const { return m_text; }

private:
    Routine Download(std::string address, bool keepAndUseLocalCopy);

    Result<std::string> m_text = Failure("The download has not ended.");
    Ref<Running> m_loading;
};
