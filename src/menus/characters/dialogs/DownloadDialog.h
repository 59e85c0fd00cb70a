#pragma once
#include "shell/stacks/DialogRoot.h"

// Shows the progress of a download. If the player closes the dialog, the download continues in the background.
class DownloadDialog : public DialogRoot {
public:
    // Sets the progress (0 to 1), if a download dialog is shown.
    static void SetDownloadProgress(float share);
    static void CloseDialog();
    static bool CurrentlyDisplayed() { return bool(Shown()); }

    void OnCloseButton();
    bool OnBackButton() override;

protected:
    static void Display(std::string_view identifier, std::string_view className, Callback<void()> onCloseButton,
                        std::any parameters = {});
    void BeforeShow(const std::any&) override { m_downloadSliderVal = 0; }

private:
    static Ref<DownloadDialog> Shown();

    float m_downloadSliderVal = 0;
    Callback<void()> m_onCloseButton;

    DESCRIBE(DownloadDialog, DialogRoot, m_downloadSliderVal, OnCloseButton)
};
