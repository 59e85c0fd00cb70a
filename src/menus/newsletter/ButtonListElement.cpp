#include "menus/newsletter/ButtonListElement.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(ButtonListElement);

void ButtonListElement::Initialise(const ButtonListParameters& row) {
    m_leftValue = row.LeftValue;
    m_leftLabel->SetText(row.LeftDisplayText);
    m_leftButton->SetActive(!row.LeftDisplayText.empty());
    m_rightValue = row.RightValue;
    m_rightLabel->SetText(row.RightDisplayText);
    m_rightButton->SetActive(!row.RightDisplayText.empty());

    m_onClickCallback.RemoveAll();
    m_onClickCallback.Add(row.OnClickCallback);
}
