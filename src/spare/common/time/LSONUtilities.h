#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"

namespace LSONUtilities {

// Parses a UTC date without spaces and colons: "3/5/2024_13.07" is the 5th of March, 13:07. If the text is not a date,
// calls `onFailure` and returns DateTime::Min().
DateTime GetDateTimeForLSONProperty(std::string_view text, const std::function<void()>& onFailure = {});

}
