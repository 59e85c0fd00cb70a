#include "progress/promotions/OneOffPromoData.h"
#include "common/time/Utilities.h"

REGISTER_TYPE(OneOffPromoData);
REGISTER_TYPE(OneOffPromoDataList);

DateTime OneOffPromoData::StartDate() const {
    return Utilities::DateTimeFromString(m_startDateString).value_or(DateTime());
}

DateTime OneOffPromoData::EndDate() const {
    return Utilities::DateTimeFromString(m_endDateString).value_or(DateTime());
}
