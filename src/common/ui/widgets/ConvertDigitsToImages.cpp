/*
 * Splits levelInt into decimal digits from the right and gives each image its sprite and layout
 * size.
 */
#include "common/ui/widgets/ConvertDigitsToImages.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Align.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"
#include <algorithm>

REGISTER_TYPE(ConvertDigitsToImages);

void ConvertDigitsToImages::OnLateUpdate() {
    // m_storedLevel is empty at first, so even a level of 0 is drawn.
    if (m_storedLevel != levelInt) ProcessLevel();
}

void ConvertDigitsToImages::ProcessLevel() {
    m_storedLevel = levelInt;
    // Negative numbers are drawn as 0.
    int rest = std::max(levelInt, 0);
    for (const Ref<Image>& image : digitImagesRightToLeft) {
        const Ref<Sprite> digit = digits[rest % 10];
        // The rightmost image stays on so that 0 is visible. With four images, 305 shows 5, 0 and
        // 3 from the right, and the fourth is switched off.
        image->GetObject().SetActive(rest > 0 || image == digitImagesRightToLeft.front());
        image->SetSprite(digit);
        LayoutElement& room = image->GetObject().FindOrAdd<LayoutElement>();
        for (const Axis axis : bothAxes) {
            room.SetMinSize(axis, Along(digit->Size(), axis));
            room.SetPreferredSize(axis, Along(digit->Size(), axis));
        }
        rest /= 10;
    }
}
