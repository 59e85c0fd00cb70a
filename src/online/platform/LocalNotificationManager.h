#pragma once
#include "core/systems/ISystem.h"

// Plans the reminders that the device shows. A system of the application.
// Stand-in: none is planned.
class LocalNotificationManager : public PlainSystem {};
