#pragma once
#include "core/systems/MonoSingleton.h"

// Shows web pages. This platform has no view inside the game: they open in the system's browser, which takes none of
// the wishes about their look and sends neither of the two messages. Lives in the global scene.
class QVWebView : public MonoSingleton<QVWebView> {
public:
    struct TitleBar {
        Colour bar, text;
        std::string title;
        bool closeButtonOnLeft = false, closeButtonIsAnX = false;
    };
    struct Visit {
        bool showTitleBar = false;
        std::string exitCommand; // the address by which a page closes itself
        bool allowExternalLinks = false;
        Callback<void(std::string_view exitCode)> exitCallback;
    };

    void ConfigureTitleBar(const TitleBar&) {}
    void ConfigureWebView(Colour /*background*/, bool /*showSystemNavigation*/) {}
    void PrepareWebViewHeaderField(std::string_view /*field*/, std::string_view /*value*/) {}

    void OpenWebView(std::string_view url, const Visit& visit);
    // Pictures, scripts and links count from the base address.
    void OpenWebViewWithHTML(std::string html, std::string baseURL, const Visit& visit);

    // With the page's address and two time stamps.
    Listeners<std::string_view, std::string_view, std::string_view>& OnPageViewedAnalytics() { return m_onPageViewed; }

    void Native_WebViewClosed(const std::string& exitCode) { m_exitCallback(exitCode); }
    void Native_PageViewedAnalytics(const std::string& urlWithTimestamps);

private:
    Callback<void(std::string_view)> m_exitCallback;
    Listeners<std::string_view, std::string_view, std::string_view> m_onPageViewed;

    DESCRIBE(QVWebView, MonoSingleton<QVWebView>, Native_WebViewClosed, Native_PageViewedAnalytics)
};
