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
    if (ShowsActivePromotion()) RefreshTimeLeft();
    else Refresh();
}

bool StorePromoContentBase::ShowsActivePromotion() const { return ActivePromotion() == m_shownPromotion; }

void StorePromoContentBase::Refresh() {
    m_shownPromotion = ActivePromotion();
    m_promoTitle = TextOfActive(&StorePromoManager::PromoData::m_titleId);
    m_promoDesc = TextOfActive(&StorePromoManager::PromoData::m_descriptionId);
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
