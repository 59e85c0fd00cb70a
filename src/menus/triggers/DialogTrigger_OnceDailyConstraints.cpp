#include "menus/triggers/DialogTrigger_OnceDailyConstraints.h"
#include "common/saves/ActiveProperties.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "common/time/Utilities.h"

REGISTER_TYPE(DialogTrigger_OnceDailyConstraints);

namespace {

constexpr std::string_view dateLastShownKey = "DialogDateLastShown_";
constexpr int daysOfAYear = 365;

}

bool DialogTrigger_OnceDailyConstraints::CheckConstraint() {
    const DateTime now = DateTime::UtcNow(),
                   last = TimeValidation::Believable(m_dialogLastShown, now.AddDays(1), DateTime());
    return !m_enableBehaviour || now.Day() > last.Day() || now.Month() > last.Month() || now.Year() > last.Year();
}

void DialogTrigger_OnceDailyConstraints::Event_OnGameDataSaveRequest() {
    if (m_dataLoaded) PropertyStore::Store(SaveKey(dateLastShownKey), Utilities::DateTimeToString(m_dialogLastShown));
}

void DialogTrigger_OnceDailyConstraints::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    const PooledText key = SaveKey(dateLastShownKey);
    m_dialogLastShown =
        properties.DoesPropertyExist(key) ? properties.GetDateTime(key) : DateTime::UtcNow().AddDays(-daysOfAYear);
    m_dataLoaded = true;
}
