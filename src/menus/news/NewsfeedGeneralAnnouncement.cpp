#include "menus/news/NewsfeedGeneralAnnouncement.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(NewsfeedGeneralAnnouncement);

void NewsfeedGeneralAnnouncement::SetText(std::string_view headerID, std::string_view bodyID) {
    m_announcementHeaderText->SetText(StringTable::GetString(headerID));
    m_announcementBodyText->SetText(StringTable::GetString(bodyID));
    StartRoutine(CheckForScrolling());
}

Routine NewsfeedGeneralAnnouncement::CheckForScrolling() {
    for (int frame = 0; frame < FrameDelaysTillScrollCheck; ++frame) co_await NextFrame(); // wait for the layout
    const bool scrolls = m_scrollRect->ScrollBar()->GetObject().SwitchedOn();
    m_touchable->SetEnabled(scrolls);
    m_announcementHeaderText->SetTakesTouches(scrolls);
    m_announcementBodyText->SetTakesTouches(scrolls);
}
