#pragma once
#include "core/systems/ISystem.h"

// Gathers the entries of the news page. A system of the application.
// Stand-in: there is no news.
class NewsfeedSystem : public PlainSystem {};
