#pragma once

#include "common/ui/buttons/QVButton.h"

namespace engine {
class Image;
class Sprite;
}

// A dot below the newsfeed. Represents one article, and opens it.
class NewsfeedPageButton : public QVButton {
public:
    ENUMERATION(PageButtonState, Selected, Read, Unread)

    PageButtonState PageState() const { return m_state; }
    void SetPageState(PageButtonState state);

private:
    Ref<Image> m_buttonImage;
    Ref<Sprite> m_selectedSprite, m_readSprite, m_unreadSprite;
    Colour m_selectedColor, m_readColour, m_unreadColour;

    PageButtonState m_state = PageButtonState::Unread;

    DESCRIBE(NewsfeedPageButton, QVButton, m_buttonImage, m_selectedSprite, m_readSprite, m_unreadSprite,
             m_selectedColor, m_readColour, m_unreadColour)
};
