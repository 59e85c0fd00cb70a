#pragma once
#include "core/Engine.h"

// Downloads a text file. The static functions return the web addresses of text files and asset bundles.
class FileDownloader : public Tracked {
public:
    ENUMERATION(Files, Time)

    static std::string GetUrl(Files file);
    static std::string GetCdnAssetBundlesURL();
    static std::string GetCdnExternalAssetBundlesURL() { return GetCdnAssetBundlesURL() + "external/"; }
    static std::string GetCdnDownloadableAssetBundlesURL() { return GetCdnAssetBundlesURL() + "downloadable/"; }

    // Starts the download as soon as the save is loaded and no run is in progress. With `keepAndUseLocalCopy`, uses the
    // copy of an earlier download if this one fails.
    FileDownloader(Files file, bool keepAndUseLocalCopy);

    Ref<Running> Loading() const { return m_loading; }
    const Result<std::string>& Text() const { return m_text; }

private:
    Routine Download(std::string address, bool keepAndUseLocalCopy);

    Result<std::string> m_text = Failure("The download has not ended.");
    Ref<Running> m_loading;
};
