/*
 * Fills a heading from a TitleModel and switches both dividers on or off together. CollectViews
 * must run first, as it finds the parts that the other methods use without a check.
 */
#include "menus/characters/lists/GalleryTitleViewHolder.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

void GalleryTitleViewHolder::CollectViews() {
    m_title = FindAt<Text>("Root/[Text] Title");
    m_dividerLeft = FindAt<Image>("Root/[Image] Divider Left");
    m_dividerRight = FindAt<Image>("Root/[Image] Divider Right");
    FindAt<Rectangle>("Root")->SetSize(Axis::Horizontal, m_contentWidth);
}

void GalleryTitleViewHolder::UpdateView(const RolvoBaseModel& model) {
    const auto* title = TryCastModel<TitleModel>(model);
    if (!title) return;
    m_title->SetText(title->TitleText);
    m_dividerLeft->SetEnabled(title->ShowDivider);
    m_dividerRight->SetEnabled(title->ShowDivider);
}

// Follows the height of the text, so the text must be set first.
void GalleryTitleViewHolder::UpdateSize() { Root().SetSize(Axis::Vertical, m_title->GetRectangle().Height()); }
