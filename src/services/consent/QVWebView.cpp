/*
 * Passes web pages to the system's browser. HTML text is first given absolute addresses and
 * written to a temporary file, which then opens in the same way as a URL. Messages about viewed
 * pages are split, checked and passed on to the listeners.
 */
#include "services/consent/QVWebView.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

REGISTER_TYPE(QVWebView);

namespace {

constexpr std::string_view AnalyticsParamsSeparator = ",";

// Replaces double slashes by single ones, and adds a slash at the end: "https://a//b" becomes "https://a/b/".
std::string TidyBase(std::string address) {
    if (!address.ends_with('/')) address += '/';
    const std::size_t scheme = address.find("://"), path = scheme == std::string::npos ? 0 : scheme + 3;
    return address.substr(0, path) + ReplaceAll(address.substr(path), "//", "/");
}

}

void QVWebView::OpenWebView(std::string_view url, const Visit& visit) {
    m_exitCallback = visit.exitCallback;
    if (const Result<> opened = Device::OpenAddress(url); !opened) QVOutput::LogWarning(opened.error());
}

void QVWebView::OpenWebViewWithHTML(std::string html, std::string baseURL, const Visit& visit) {
    const std::string base = TidyBase(std::move(baseURL));
    // The page opens from a local file, where relative addresses would not lead to the web site.
    // Only this exact spelling is found, so an <img> tag with another attribute before src stays
    // unchanged.
    for (const std::string source : {R"(<img src=")", R"(<script src=")", R"(<link href=")"})
        html = ReplaceAll(html, source, source + base);

    const std::string file = Folders::Cache() + "/tempWebView.html";
    if (const Result<> written = Files::Write(file, html); !written) return QVOutput::LogError(written.error());
    OpenWebView("file://" + file, visit);
}

// The address may contain commas, so the time stamps are read from the end.
void QVWebView::Native_PageViewedAnalytics(const std::string& urlWithTimestamps) {
    const std::vector<std::string> parts = Split(urlWithTimestamps, AnalyticsParamsSeparator);
    if (parts.size() < 3)
        return QVOutput::LogError("Web page view analytics expects comma separated string containing at least 3 items");
    // "a,b,100,200" gives the address "a,b" and the stamps "100" and "200". The size check above
    // keeps this iterator in range.
    const auto stamps = parts.end() - 2;
    for (const std::string& stamp : {stamps[1], stamps[0]})
        if (!ParseNumber<std::int64_t>(stamp))
            return QVOutput::LogError("Web page view analytics timestamp invalid: {}", stamp);
    m_onPageViewed(fmt::to_string(fmt::join(parts.begin(), stamps, AnalyticsParamsSeparator)), stamps[0], stamps[1]);
}
