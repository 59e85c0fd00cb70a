#pragma once
#include "menus/promotions/crosspromo/KVXPromoMetaData.h"

class KVXPResourceManager;
class KVXPromoUI_FullScreenPlacement;
class KVXPromoUI_LaunchButton;

// Interface through which the cross-promotion asks and notifies the game. Implementations must also be Tracked.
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

// Advertises the publisher's other games: a button with an icon opens a view with their pictures. Switched off if no
// service is set in ServiceSettings.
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
    // Downloads the list of adverts again. Does nothing while the launch button or the full-screen view shows an
    // advert.
    static void ServerSync();

    template <class... Values> static void DebugLog(fmt::format_string<Values...> format, Values&&... values) {
        if (Config().DebugOutput) WriteLog(fmt::format(format, std::forward<Values>(values)...));
    }

    // The launch button calls this function when it becomes active, even before KVXPromo::Initialise(). The button is
    // notified once there is an advert to show.
    static void LaunchButtonPlacementActive(KVXPromoUI_LaunchButton& button);
    static void LaunchButtonPlacementInactive(const KVXPromoUI_LaunchButton& button);
    static void OnShowLaunchButton(const KVXPromoAd& ad, int impression);
    static void FullScreenViewRequestedFromLaunchButton(int adIndex);

    // Sets the view that RequestFullScreenView() will show.
    static void RegisterFullScreenView(KVXPromoUI_FullScreenPlacement& placement);
    static void RequestFullScreenView(int firstAdIndex = -1); // -1 starts with the advert whose icon was pressed
    static void OnShowFullScreenView(const KVXPromoAd& ad);
    static void PlayForFreeButtonClicked(const KVXPromoAd& ad);
    static void CloseFullScreenViewClicked();

    // The adverts' pictures, for the launch button and the full-screen view. Null before Initialise(), and at the end
    // of the program.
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
