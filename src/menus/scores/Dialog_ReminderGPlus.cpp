#include "menus/scores/Dialog_ReminderGPlus.h"

REGISTER_TYPE(Dialog_ReminderGPlus);

void Dialog_ReminderGPlus::Action_AttemptAndClose() {
    m_attemptLogin = false;
    Close();
}
