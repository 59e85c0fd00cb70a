#pragma once
#include "progress/saves/SaveGameTools.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}
class DialogPanel;
class SaveBenefitList;

// Asks once more before the recommended save is given up, and lists what goes with it.
class Dialog_CloudConflictConfirmation : public DialogRoot {
public:
    static void Display(const PropertyStoreComparison& comparison);

    // Both close it, and only the first press counts. Cancelling leads back to the choice.
    void UseSelection();
    void Cancel();
    bool OnBackButton() override;

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    std::optional<PropertyStoreComparison> TakeAnswer();

    // Authored
    Ref<DialogPanel> m_panel;
    Ref<Object> m_descLocalLabel, m_descCloudLabel; // which save will be overwritten
    Ref<Text> m_saveGameName, m_saveGameDate;
    Ref<SaveBenefitList> m_list;

    std::optional<PropertyStoreComparison> m_comparisonResult; // until the player has answered

    DESCRIBE(Dialog_CloudConflictConfirmation, DialogRoot, m_panel, m_descLocalLabel, m_descCloudLabel, m_saveGameName,
             m_saveGameDate, m_list, UseSelection, Cancel)
};
