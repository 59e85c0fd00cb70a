#pragma once

#include "common/localisation/Strings.h"
#include "core/Engine.h"
#include <functional>
#include <optional>
#include <vector>

class DialogRoot;

// Shows a short notice in the general information dialog: either a predefined notice, such as NotEnoughRings, or a text
// from the caller.
class DialogContent_GeneralInfo {
public:
    ENUMERATION(Type, FailedPurchase, VideoAdsNotAvailable, GameOffersNotAvailable, NotEnoughRings = 4, NotEnoughKorvex,
                LoggedOutOfFacebook = 11, WallpaperDownloadFail_Deprecated, WallpaperDownloadSuccess_Deprecated,
                FreeRingsNotAvailable, ReviveConversion, NewGameUpdate, FBConnectivity, FBPostPermission,
                CharacterDownloadFailed, LoggedOutOfGooglePlay, InternetConnectivity, AgeChanged, NotEnoughGems,
                DeleteAccountFailedNoConnection = 25, DeleteAccountComplete)

    struct ButtonInfo {
        Strings buttonLocID = Strings::NONE;
        std::function<void()> onClickAction; // called when the button is pressed; then the dialog closes
    };
    struct Content {
        Strings titleLocID = Strings::NONE, infoLocID = Strings::NONE;
        // One entry for each button. An empty entry hides the button.
        std::vector<std::optional<ButtonInfo>> buttonDatas;
    };

    static Content GetContent(Type type);
    // Shows a predefined notice, unless another notice is already shown or queued. Returns null if the dialog for
    // notices has not been loaded.
    static Ref<DialogRoot> Display(Type type) { return Display(GetContent(type)); }
    static Ref<DialogRoot> Display(Content content);
};
