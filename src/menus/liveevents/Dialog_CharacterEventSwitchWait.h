#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/DialogRoot.h"

// Shows a progress bar and the picture of a character, while the player waits for that character's download. Nothing in
// this game opens the dialog.
class Dialog_CharacterEventSwitchWait : public DialogRoot {
public:
    static constexpr std::string_view DialogName = "Character Event Switch Wait Dialog";

    static void Display(const StoreEntry* character);
    static bool CurrentlyDisplayed() { return Shared<Download>().currentlyDisplayed; }
    static void AllowProgress(bool allow) { Shared<Download>().allowProgress = allow; }
    // Sets the progress bar (0 to 1) while the dialog is shown. Has no effect before AllowProgress(true), unless
    // `force` is true.
    static void SetProgress(float progress, bool force);
    static void CloseDialog();

    float DownloadSliderVal() const { return Shared<Download>().downloadProgress; }

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    struct Download {
        const StoreEntry* characterEntryToDisplay = nullptr;
        float downloadProgress = 0;
        bool currentlyDisplayed = false, allowProgress = false;
    };

    Ref<Object> m_characterSpriteRoot;

    std::string m_characterNameLabel;
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_CharacterEventSwitchWait, DialogRoot, m_characterSpriteRoot, m_characterNameLabel,
             DownloadSliderVal)
};
