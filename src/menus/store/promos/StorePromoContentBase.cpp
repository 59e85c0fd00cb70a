#include "menus/store/promos/StorePromoContentBase.h"
#include "common/localisation/StringTable.h"

REGISTER_TYPE(StorePromoContentBase);

namespace {

std::optional<StorePromoManager::StorePromotionRoots> ActivePromotion() {
    const StorePromoManager::StorePromo* active = StorePromoManager::GetActivePromotion();
    return active ? std::optional(active->m_promoID) : std::nullopt;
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
    m_promoTitle = StorePromoManager::GetActiveTitle();
    m_promoDesc = StorePromoManager::GetActiveDesc();
    m_shownMinutes = -1;
    RefreshTimeLeft();
    UpdateContent();
}

void StorePromoContentBase::RefreshTimeLeft() {
    const TimeSpan left = StorePromoManager::GetActiveTimeLeft();
    const std::int64_t minutes = left.Ticks() / TimeSpan::ticksPerMinute;
    if (minutes == m_shownMinutes) return;
    m_shownMinutes = minutes;
    m_promoTimeLeft = StringTable::Format(m_textRemainingLocId, left.Days(), left.Hours(), left.Minutes());
}
