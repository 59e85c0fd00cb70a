#include "menus/store/promos/StarterPackContent.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "common/ui/motion/QVPop.h"
#include "engine/ui/Text.h"
#include "progress/store/StoreContent.h"

REGISTER_TYPE(StarterPackContent);

namespace {

constexpr std::string_view StarterBundleIdentifier_Rings = "Starter Bundle GR",
                           StarterBundleIdentifier_Stars = "Starter Bundle Korvex",
                           StarterBundleIdentifier_Gems = "Starter Bundle GEMS";
constexpr std::string_view StarterBundleIdentifier_Boosters[] = {
    "Starter Bundle Golden Enemy", "Starter Bundle Streak Bonus", "Starter Bundle Spring Bonus",
    "Starter Bundle Score Multiplier", "Starter Bundle Combo Bonus"};

int AwardOf(std::string_view id, int StoreEntry::Awards::* award) {
    const StoreEntry* part = StoreContent::GetStoreEntry(id);
    return part ? part->m_awards.*award : 0;
}

int BoosterCount() {
    int count = 0;
    for (const std::string_view id : StarterBundleIdentifier_Boosters)
        if (const StoreEntry* part = StoreContent::GetStoreEntry(id)) count += part->m_powerUpCount;
    return count;
}

void ShowLine(Text& line, Strings format, int amount) {
    line.SetText(StringTable::Format(format, LanguageUtils::FormatNumber(amount)));
}

}

void StarterPackContent::OnCreate() {
    StorePromoContentBase::OnCreate();
    EventDispatch::RegisterInterest("OnStorePurchaseCompleted", this,
                                    &StarterPackContent::Event_OnStorePurchaseCompleted);
}

void StarterPackContent::UpdateContent() {
    using Awards = StoreEntry::Awards;
    ShowLine(*m_awardedAmountRingsText, "STORE_PROMO_STARTER_RINGS"_text,
             AwardOf(StarterBundleIdentifier_Rings, &Awards::m_baseRings));
    ShowLine(*m_awardedAmountStarsText, "STORE_PROMO_STARTER_KORVEX"_text,
             AwardOf(StarterBundleIdentifier_Stars, &Awards::m_baseStars));
    ShowLine(*m_awardedAmountGemsText, "STORE_PROMO_STARTER_GEMS"_text,
             AwardOf(StarterBundleIdentifier_Gems, &Awards::m_baseGems));
    ShowLine(*m_awardedAmountBoostersText, "STORE_PROMO_STARTER_BOOSTERS"_text, BoosterCount());
}

void StarterPackContent::Event_OnStorePurchaseCompleted(const StoreEntry* entry, StorePurchases::Result) {
    if (entry && m_popper && GetObject().Active()) m_popper->UnPop();
}
