#pragma once
#include "menus/characters/lists/RolvoBaseViewHolder.h"

namespace engine {
class Image;
class Text;
}

// The heading between the unlocked characters of the gallery and the locked ones.
class GalleryTitleViewHolder : public RolvoBaseViewHolder {
public:
    explicit GalleryTitleViewHolder(float contentWidth) : m_contentWidth(contentWidth) {}

    RolvoBaseModel::Type ExpectedModelType() const override { return TitleModel::ModelType(); }
    void UpdateView(const RolvoBaseModel& model) override;
    void UpdateSize() override;

protected:
    void CollectViews() override;

private:
    float m_contentWidth;
    Ref<Text> m_title;
    Ref<Image> m_dividerLeft, m_dividerRight;
};
