#pragma once
#include "core/systems/MonoSingleton.h"

// Opens web pages in the system's browser. The browser ignores all settings for title bar and background, and sends
// neither Native_WebViewClosed nor Native_PageViewedAnalytics. Lives in the global scene.
class QVWebView : public MonoSingleton<QVWebView> {
public:
    struct TitleBar {
        Colour bar, text;
        std::string title;
        bool closeButtonOnLeft = false, closeButtonIsAnX = false;
    };
    struct Visit {
        bool showTitleBar = false;
        // A web page closes its window by opening this URL. Has no effect in the system's browser.
        std::string exitCommand;
        bool allowExternalLinks = false;
        Callback<void(std::string_view exitCode)> exitCallback;
    };

    void ConfigureTitleBar(const TitleBar&) {}
    void ConfigureWebView(Colour /*background*/, bool /*showSystemNavigation*/) {}
    void PrepareWebViewHeaderField(std::string_view /*field*/, std::string_view /*value*/) {}

    void OpenWebView(std::string_view url, const Visit& visit);
    // Opens a page from its HTML text. The addresses of its pictures, scripts and style sheets must be relative to
    // `baseURL`.
    void OpenWebViewWithHTML(std::string html, std::string baseURL, const Visit& visit);

    Listeners<std::string_view, std::string_view, std::string_view>& OnPageViewedAnalytics() { return m_onPageViewed; }

    void Native_WebViewClosed(const std::string& exitCode) { m_exitCallback(exitCode); }
    void Native_PageViewedAnalytics(const std::string& urlWithTimestamps);

private:
    Callback<void(std::string_view)> m_exitCallback;
    Listeners<std::string_view, std::string_view, std::string_view> m_onPageViewed;

    DESCRIBE(QVWebView, MonoSingleton<QVWebView>, Native_WebViewClosed, Native_PageViewedAnalytics)
};
