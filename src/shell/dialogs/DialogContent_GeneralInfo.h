#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "common/localisation/Strings.h"
#include "core/Engine.h"

class DialogRoot;

// Tells the player something short in the general information dialog: one of the prepared notices, or the caller's own.
class DialogContent_GeneralInfo {
public:
    ENUMERATION(Type, FailedPurchase, VideoAdsNotAvailable, GameOffersNotAvailable, NotEnoughRings = 4, NotEnoughKorvex,
                LoggedOutOfFacebook = 11, WallpaperDownloadFail_Deprecated, WallpaperDownloadSuccess_Deprecated,
                FreeRingsNotAvailable, ReviveConversion, NewGameUpdate, FBConnectivity, FBPostPermission,
                CharacterDownloadFailed, LoggedOutOfGooglePlay, InternetConnectivity, AgeChanged, NotEnoughGems,
                DeleteAccountFailedNoConnection = 25, DeleteAccountComplete)

    struct ButtonInfo {
        Strings buttonLocID = Strings::NONE;
        std::function<void()> onClickAction; // the dialog closes after it
    };
    struct Content {
        Strings titleLocID = Strings::NONE, infoLocID = Strings::NONE;
        std::vector<std::optional<ButtonInfo>> buttonDatas; // by slot
        std::string infoArgument;                           // takes the place of {0} in the text
    };

    static Content GetContent(Type type);
    // While the dialog shows or waits, a second notice is dropped. None without the dialog.
    static Ref<DialogRoot> Display(Type type) { return Display(GetContent(type)); }
    static Ref<DialogRoot> Display(Content content);
};
