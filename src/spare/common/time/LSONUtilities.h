#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace LSONUtilities {

// A date in UTC that was written without blanks and colons: "3/5/2024_13.07". For any other text it calls `onFailure`
// and gives the first moment.
DateTime GetDateTimeForLSONProperty(std::string_view text, const std::function<void()>& onFailure = {});

}
