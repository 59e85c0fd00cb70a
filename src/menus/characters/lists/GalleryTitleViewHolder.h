/*
 * Keeps a heading's text, its two dividers and the width they have to span. A holder is reused by
 * giving it another TitleModel.
 */
#pragma once
#include "menus/characters/lists/RolvoBaseViewHolder.h"

namespace engine {
class Image;
class Text;
}

// The heading in the character gallery, above the locked characters.
class GalleryTitleViewHolder : public RolvoBaseViewHolder {
public:
    explicit GalleryTitleViewHolder(float contentWidth) : m_contentWidth(contentWidth) {}

    RolvoBaseModel::Type ExpectedModelType() const override { return TitleModel::ModelType(); }
    void UpdateView(const RolvoBaseModel& model) override;
    void UpdateSize() override;

protected:
    void CollectViews() override;

private:
    // CardGalleryRolvo passes the width of one column times the number of columns.
    float m_contentWidth;
    Ref<Text> m_title;
    Ref<Image> m_dividerLeft, m_dividerRight;
};
