#include "menus/store/purchases/Dialog_BundlePurchaseComplete.h"
#include "engine/ui/Text.h"
#include "progress/rewards/RewardText.h"
#include "progress/store/StoreUtils.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(BundleItemRow);
REGISTER_TYPE(Dialog_BundlePurchaseComplete);

void BundleItemRow::Fill(const StoreEntry& item) {
    m_name->SetText(RewardText::Title(item));
    m_visualContentLoader.PlaceVisual(*m_spriteRoot, {.storeEntryRequest = &item}, /*showQuantity=*/true);
}

void Dialog_BundlePurchaseComplete::Display(const StoreEntry& bundleItem) {
    if (DialogStack::NotNull()) DialogStack::ShowDialog(BundlePurchaseCompleteDialogName, &bundleItem);
}

void Dialog_BundlePurchaseComplete::BeforeShow(const std::any& parameters) {
    const auto* shown = std::any_cast<const StoreEntry*>(&parameters);
    if (!shown) return Close();
    const StoreEntry& bundle = **shown;
    m_bundleTitle->SetText(RewardText::Title(bundle));
    m_visualContentLoader.PlaceVisual(*m_bundleSpriteRoot, {.storeEntryRequest = &bundle}, /*showQuantity=*/true);

    for (int index = 0; const StoreEntry* item : StoreUtils::BuildBundleChildItemList(bundle)) {
        BundleItemRow& row = CopyOf(*m_bundleItemPrefab, m_displayGrid);
        row.GetObject().SetName(fmt::format("{0:03} {1}", index++, item->TypeName()));
        row.Fill(*item);
    }
}

void Dialog_BundlePurchaseComplete::AfterHide() {
    for (const Ref<Object> row : m_displayGrid->Children()) row->Destroy();
    m_visualContentLoader.Unload();
}
