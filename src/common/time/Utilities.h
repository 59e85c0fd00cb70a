#pragma once
#include "core/Engine.h"
#include "engine/text/Date.h"
#include "engine/text/PooledText.h"

// Functions for the dates in saves, which are in UTC and look like "3/25/2024 1:07:09 PM".
namespace Utilities {

// Stands for a date that is missing or cannot be read.
inline DateTime ZeroDate() { return DateTime::Min().WithKind(DateKind::Utc); }

inline PooledText DateTimeToString(DateTime utc) { return ToPooledText(utc, DateForms::general); }
inline std::optional<DateTime> DateTimeFromString(std::string_view text) { return ParseDate(text, DateForms::general); }
// Reads a time such as "17:30" as that time of today.
inline std::optional<DateTime> TimeFromString(std::string_view text) { return ParseDate(text, DateForms::timeToday); }

inline float LerpFloatInfinite(float start, float end, float fraction) { return start + (end - start) * fraction; }

}
