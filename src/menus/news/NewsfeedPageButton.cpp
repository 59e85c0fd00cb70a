#include "menus/news/NewsfeedPageButton.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(NewsfeedPageButton);

void NewsfeedPageButton::SetPageState(PageButtonState state) {
    m_state = state;
    m_buttonImage->SetSprite(std::array{m_selectedSprite, m_readSprite, m_unreadSprite}[int(state)]);
    m_buttonImage->SetColour(std::array{m_selectedColor, m_readColour, m_unreadColour}[int(state)]);
}
