#pragma once
#include "progress/saves/SaveGameTools.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}
class DialogPanel;
class SaveBenefitList;

// Opens when the player wants to discard the save that the game recommends. Lists what would be lost, and asks for
// confirmation.
class Dialog_CloudConflictConfirmation : public DialogRoot {
public:
    static void Display(const PropertyStoreComparison& comparison);

    void UseSelection();
    void Cancel(); // goes back to the dialog in which the player chooses a save
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    std::optional<PropertyStoreComparison> TakeAnswer();

    Ref<DialogPanel> m_panel;
    // Only one of these texts is shown, depending on which save the player wants to discard.
    Ref<Object> m_descLocalLabel, m_descCloudLabel;
    Ref<Text> m_saveGameName, m_saveGameDate;
    Ref<SaveBenefitList> m_list;

    // Emptied when the player confirms or cancels, so that a second press has no effect.
    std::optional<PropertyStoreComparison> m_comparisonResult;

    DESCRIBE(Dialog_CloudConflictConfirmation, DialogRoot, m_panel, m_descLocalLabel, m_descCloudLabel, m_saveGameName,
             m_saveGameDate, m_list, UseSelection, Cancel)
};
