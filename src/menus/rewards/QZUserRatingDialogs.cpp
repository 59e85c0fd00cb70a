#include "menus/rewards/QZUserRatingDialogs.h"
#include "common/saves/PropertyStore.h"
#include "shell/dialogs/ToolTip.h"

REGISTER_TYPE(QZUserRatingDialogs);

void QZUserRatingDialogs::AfterShow(const std::any&) {
    ClearStars();
    m_toolTip->Activate();
}

void QZUserRatingDialogs::OnButtonClickAttempt(int starIndex) {
    ClearStars();
    m_lighting = StartWhileShown(LightStars(starIndex));
    PropertyStore::Store(UserRatingKey, true);
}

void QZUserRatingDialogs::ClearStars() {
    StopRoutine(m_lighting);
    for (const Ref<Object> star : m_stars) star->SetActive(false);
}

Routine QZUserRatingDialogs::LightStars(int lastIndex) {
    co_await NextFrame();
    for (int i = 0; i <= lastIndex && i < std::ssize(m_stars); ++i) {
        m_stars[i]->SetActive(true);
        co_await RealSeconds(0.25);
    }
}
