#include "shell/dialogs/DialogContent_GeneralInfo.h"
#include "shell/dialogs/Dialog_GeneralInfo.h"
#include "shell/stacks/DialogStack.h"
#include <algorithm>
#include <utility>

namespace {

using enum DialogContent_GeneralInfo::Type;

constexpr struct Notice {
    DialogContent_GeneralInfo::Type type;
    Strings title, info;
} notices[] = {
    {FailedPurchase, "PURCHASE_FAILED"_text, "PURCHASE_FAILED_INFO"_text},
    {VideoAdsNotAvailable, "STORE_SPONSORED_VIDEO"_text, "STORE_NO_VIDEOS"_text},
    {GameOffersNotAvailable, "MENU_GAME_OFFERS"_text, "STORE_NO_OFFERS"_text},
    {NotEnoughRings, "NOT_ENOUGH_RINGS"_text, "STORE_NOT_ENOUGH_RINGS"_text},
    {NotEnoughKorvex, "NOT_ENOUGH_RINGS"_text, "STORE_NOT_ENOUGH_KORVEX"_text},
    {LoggedOutOfFacebook, "OPTIONS_FACEBOOK_TITLE"_text, "OPTIONS_FACEBOOK_CONFIRMATION_LOGOUT"_text},
    {WallpaperDownloadFail_Deprecated, "WALLPAPERS_DOWNLOADED_FAIL_TITLE"_text, "WALLPAPERS_DOWNLOADED_FAIL_BODY"_text},
    {WallpaperDownloadSuccess_Deprecated, "WALLPAPERS_DOWNLOADED_SUCCESS_TITLE"_text,
     "WALLPAPERS_DOWNLOADED_SUCCESS_BODY"_text},
    {FreeRingsNotAvailable, "FREE_RINGS_NOT_AVAILABLE_TITLE"_text, "FREE_RINGS_NOT_AVAILABLE_BODY"_text},
    {ReviveConversion, "DIALOG_REVIVE_CONVERT_TITLE"_text, "DIALOG_REVIVE_CONVERT_BODY"_text},
    {NewGameUpdate, "DIALOG_NEWGAMEUPDATE_TITLE"_text, "DIALOG_NEWGAMEUPDATE_BODY"_text},
    {FBConnectivity, "DIALOG_FB_NO_CONNECTION_TITLE"_text, "DIALOG_FB_NO_CONNECTION_BODY"_text},
    {FBPostPermission, "MISSING"_text, "MISSING"_text},
    {CharacterDownloadFailed, "WALLPAPERS_DOWNLOADED_FAIL_TITLE"_text, "ASSET_CHARACTER_DOWNLOAD_ERROR"_text},
    {LoggedOutOfGooglePlay, "MISSING"_text, "MISSING"_text},
    {InternetConnectivity, "DIALOG_FB_NO_CONNECTION_TITLE"_text, "NO_INTERNET_CONNECTION"_text},
    {AgeChanged, Strings::NONE, "AGE_CHANGED_TEXT"_text},
    {NotEnoughGems, "NOT_ENOUGH_GEMS"_text, "NOT_ENOUGH_GEMS_INFO"_text},
    {DeleteAccountFailedNoConnection, "DELETE_ACCOUNT_FAILED_NO_CONNECTION_TITLE"_text,
     "DELETE_ACCOUNT_FAILED_NO_CONNECTION_BODY"_text},
    {DeleteAccountComplete, "DELETE_ACCOUNT_COMPLETE_TITLE"_text, "DELETE_ACCOUNT_COMPLETE_BODY"_text},
};

}

DialogContent_GeneralInfo::Content DialogContent_GeneralInfo::GetContent(Type type) {
    const auto found = std::ranges::find(notices, type, &Notice::type);
    return found == std::end(notices) ? Content{} : Content{found->title, found->info, {}};
}

Ref<DialogRoot> DialogContent_GeneralInfo::Display(Content content) {
    const Ref<Dialog_GeneralInfo> dialog = Dialog_GeneralInfo::Instance();
    if (!dialog) return {};
    // Keep the text of a dialog that is already shown or queued, because the player may not have read that text yet.
    if (!DialogStack::GetDialogShownOrQueued(dialog->Identifier())) dialog->SetContent(std::move(content));
    return DialogStack::ShowDialog(dialog->Identifier());
}
