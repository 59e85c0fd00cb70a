#pragma once
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// A row for one item of a bundle that the player has bought.
class BundleItemRow : public Component {
public:
    void Fill(const StoreEntry& item);

private:
    Ref<Text> m_name;
    Ref<Object> m_spriteRoot;

    VisualContentLoader m_visualContentLoader;

    DESCRIBE(BundleItemRow, Component, m_name, m_spriteRoot)
};

// Shown after the player has bought a bundle. Lists the items of the bundle.
class Dialog_BundlePurchaseComplete : public DialogRoot {
public:
    static constexpr std::string_view BundlePurchaseCompleteDialogName = "Bundle Purchase Complete";

    static void Display(const StoreEntry& bundleItem);

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Ref<Text> m_bundleTitle;
    Ref<Object> m_bundleSpriteRoot, m_displayGrid;
    Ref<BundleItemRow> m_bundleItemPrefab;

    VisualContentLoader m_visualContentLoader;

    DESCRIBE(Dialog_BundlePurchaseComplete, DialogRoot, m_bundleTitle, m_bundleSpriteRoot, m_displayGrid,
             m_bundleItemPrefab)
};
