#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Confirms a purchase with the picture and title of the bought entry. If there are several purchases to confirm, the
// newest comes first.
class Dialog_PurchaseComplete : public DialogRoot {
public:
    static constexpr std::string_view DialogID = "Purchase Complete Dialog";

    static void Display(const StoreEntry& storeEntry);

protected:
    void OnStart() override;
    void BeforeShow(const std::any&) override;
    void AfterHide() override { m_visualContentLoader.Unload(); }

private:
    Ref<Text> m_labelText;
    Ref<Object> m_iconRoot;

    std::vector<const StoreEntry*> m_storeEntries; // purchases that the dialog still has to show, newest last
    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_PurchaseComplete, DialogRoot, m_labelText, m_iconRoot)
};
