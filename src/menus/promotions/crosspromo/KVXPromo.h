#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

class KVXPResourceManager;
class KVXPromoUI_FullScreenPlacement;
class KVXPromoUI_LaunchButton;

// What the cross-promotion asks and tells the game. Whatever carries it is also Tracked.
class IKVXPromoHandler {
public:
    virtual ~IKVXPromoHandler() = default;
    virtual bool CanShowLaunchButton() = 0;
    virtual void OnShowLaunchButton(const KVXPromoAd& ad, int impression) = 0;
    virtual bool OnFullScreenViewRequestedFromLaunchButton(const KVXPromoAd& ad) = 0;
    virtual void OnShowFullScreenView(const KVXPromoAd& ad) = 0;
    virtual void OpenStorePage(const KVXPromoAd& ad) = 0;
    virtual void OnCloseFullScreenView() = 0;
};

// Shows the publisher's other games: a button with an icon, which opens a view of their pictures. It asks its service
// for them once a start, and falls back on the last good answer. It is off while ServiceSettings name no service.
class KVXPromo {
public:
    struct Configuration {
        Ref<IKVXPromoHandler> AppHandler;
        std::string PersistentDataPath, LanguageId, AppVersion, RouterPropertyName;
        bool DevelopmentMode = false, DebugOutput = false;
    };

    KVXPromo();
    ~KVXPromo();

    static bool IsSupported() { return true; }
    static void Initialise(const Configuration& configuration); // only the first call counts
    static bool Initialised() { return Self().m_resourceManager != nullptr; }
    static const Configuration& Config() { return Self().m_config; }
    // Not while a view shows adverts.
    static void ServerSync();

    template <class... Values> static void DebugLog(fmt::format_string<Values...> format, Values&&... values) {
        if (Config().DebugOutput) WriteLog(fmt::format(format, std::forward<Values>(values)...));
    }

    // For the button. It may sign on at any time, and is told when there is something to show.
    static void LaunchButtonPlacementActive(KVXPromoUI_LaunchButton& button);
    static void LaunchButtonPlacementInactive(const KVXPromoUI_LaunchButton& button);
    static void OnShowLaunchButton(const KVXPromoAd& ad, int impression);
    static void FullScreenViewRequestedFromLaunchButton(int adIndex);

    // For the view.
    static void RegisterFullScreenView(KVXPromoUI_FullScreenPlacement& placement);
    static void RequestFullScreenView(int firstAdIndex = -1); // by default the advert whose icon was pressed
    static void OnShowFullScreenView(const KVXPromoAd& ad);
    static void PlayForFreeButtonClicked(const KVXPromoAd& ad);
    static void CloseFullScreenViewClicked();

    // Where both get their pictures. None before the start, and at the end of the program.
    static KVXPResourceManager* Pictures();

private:
    static KVXPromo& Self() { return Shared<KVXPromo>(); }
    static void WriteLog(std::string_view line);

    bool IsButtonShowing() const;
    bool IsViewShowing() const;
    std::optional<KVXPromoMetaData> Parse(std::string_view text) const;
    void MetaDataDownloadCallback(bool succeeded);
    void TakeMetaData();
    void TryActivateLaunchButton();

    Configuration m_config;
    std::string m_metadataURL;
    std::unique_ptr<KVXPResourceManager> m_resourceManager;
    std::optional<KVXPromoMetaData> m_metaData;
    bool m_syncInProgress = false;

    Ref<KVXPromoUI_LaunchButton> m_launchButton;
    Ref<KVXPromoUI_FullScreenPlacement> m_fullScreenPlacement;
    int m_adOnLaunchButtonWhenClicked = -1;
};
