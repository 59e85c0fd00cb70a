#pragma once
#include "shell/stacks/DialogRoot.h"

// A bar that shows how far a download has come, and a button by which the player stops waiting for it.
class DownloadDialog : public DialogRoot {
public:
    // Both mean the download dialog that shows, and do nothing without one.
    static void SetDownloadProgress(float share);
    static void CloseDialog();
    static bool CurrentlyDisplayed() { return bool(Shown()); }

    void OnCloseButton();
    bool OnBackButton() override;

protected:
    static void Display(std::string_view identifier, Callback<void()> onCloseButton, std::any parameters = {});
    void BeforeShow(const std::any&) override { m_downloadSliderVal = 0; }

private:
    static Ref<DownloadDialog> Shown();

    float m_downloadSliderVal = 0;
    Callback<void()> m_onCloseButton;

    DESCRIBE(DownloadDialog, DialogRoot, m_downloadSliderVal, OnCloseButton)
};
