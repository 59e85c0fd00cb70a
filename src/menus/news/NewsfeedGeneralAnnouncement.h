#pragma once

#include "core/Engine.h"

namespace engine {
class Graphic;
class ScrollView;
class Text;
}

// An article with a headline and a text. Takes touches only if the text is long enough to scroll.
class NewsfeedGeneralAnnouncement : public Component {
public:
    static constexpr int FrameDelaysTillScrollCheck = 5;

    void SetText(std::string_view headerID, std::string_view bodyID);

private:
    Routine CheckForScrolling();

    Ref<Text> m_announcementHeaderText, m_announcementBodyText;
    Ref<ScrollView> m_scrollRect;
    Ref<Graphic> m_touchable;

    DESCRIBE(NewsfeedGeneralAnnouncement, Component, m_announcementHeaderText, m_announcementBodyText, m_scrollRect,
             m_touchable)
};
