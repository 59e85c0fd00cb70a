#include "menus/store/promos/StorePromoContentBase.h"
#include "common/localisation/StringTable.h"

REGISTER_TYPE(StorePromoContentBase);

namespace {

std::optional<StorePromoManager::StorePromotionRoots> ActivePromotion() {
    const StorePromoManager::StorePromo* active = StorePromoManager::GetActivePromotion();
    return active ? std::optional(active->m_promoID) : std::nullopt;
}

std::string TextOfActive(Strings StorePromoManager::PromoData::* text) {
    const StorePromoManager::StorePromo* active = StorePromoManager::GetActivePromotion();
    return active ? StringTable::GetString(active->m_promoData->*text) : "";
}

}

void StorePromoContentBase::OnCreate() {
    StringTable::StringsTableHandlers() += Bind<&StorePromoContentBase::Refresh>(this);
}

void StorePromoContentBase::OnUpdate() {
    if (ActivePromotion() != m_shownPromotion) Refresh();
    else if (m_shownPromotion) RefreshTimeLeft();
}

void StorePromoContentBase::Refresh() {
    m_shownPromotion = ActivePromotion();
    m_promoTitle = TextOfActive(&StorePromoManager::PromoData::m_titleId);
    m_promoDesc = TextOfActive(&StorePromoManager::PromoData::m_descriptionId);
    m_shownMinutes = -1;
    RefreshTimeLeft();
    UpdateContent();
}

void StorePromoContentBase::RefreshTimeLeft() {
    // Round up to whole minutes, so that the text shows 0 only when the promotion is over.
    const std::int64_t ticks = StorePromoManager::GetActiveTimeLeft().Ticks();
    const std::int64_t minutes = (ticks + TimeSpan::ticksPerMinute - 1) / TimeSpan::ticksPerMinute;
    if (minutes == m_shownMinutes) return;
    m_shownMinutes = minutes;
    const TimeSpan left = TimeSpan::FromTicks(minutes * TimeSpan::ticksPerMinute);
    m_promoTimeLeft = StringTable::Format(m_textRemainingLocId, left.Days(), left.Hours(), left.Minutes());
}
