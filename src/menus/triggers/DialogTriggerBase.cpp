#include "menus/triggers/DialogTriggerBase.h"
#include "common/events/EventDispatch.h"
#include "common/events/LoadEvent.h"
#include "common/saves/ActiveProperties.h"
#include "engine/text/Strings.h"

REGISTER_TYPE(DialogTriggerBase);

void DialogTriggerBase::OnCreate() {
    if (!EventDispatch::IsEventAlreadyFiring("OnGameDataSaveRequest"))
        EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &DialogTriggerBase::Event_OnGameDataSaveRequest);
    LoadEvent::RegisterInterest(this, &DialogTriggerBase::Event_OnGameDataLoaded);
}

PooledText DialogTriggerBase::SaveKey(std::string_view prefix) const {
    return FormatPooled("{}{}", prefix, DialogId());
}

std::string DialogTriggerBase::DateTimeToString(DateTime date, std::string customFormat) {
    const std::pair<std::string_view, int> parts[] = {
        {"dd", date.Day()}, {"MM", date.Month()}, {"yyyy", date.Year()}, {"hh", date.Hour()}, {"mm", date.Minute()}};
    for (const auto& [pattern, number] : parts)
        customFormat = ReplaceAll(customFormat, pattern, fmt::format("{:0{}}", number, pattern.size()));
    return customFormat;
}
