#pragma once
#include "engine/ui/UiComponent.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

// Places the active children of its object, in their order. While disabled, it leaves the children where they are.
class LayoutGroup : public UiComponent {
public:
    const Padding& GetPadding() const { return m_padding; }
    void SetPadding(const Padding& padding) { Write(m_padding, padding); }
    Align GetAlign() const { return m_align; }
    void SetAlign(Align align) { Write(m_align, align); }

    // Returns the size that the group needs. Calculates it again only after Forget().
    Extent GetExtent(Axis axis);
    // Places the children along one axis, unless this has been done since the last Forget().
    void Arrange(Axis axis);
    void Forget() { m_extents = {}, m_arranged = {}; }

protected:
    using Children = std::span<const Ref<Rectangle>>;
    // Returns the size that the children need, without the padding.
    virtual Extent Measure(Children children, Axis axis) = 0;
    // Places the children between `start` and `start + room`, the space that the padding leaves.
    virtual void Place(Children children, Axis axis, float start, float room) = 0;

    template <class T> void Write(T& field, const T& value) {
        if (std::exchange(field, value) != value) Mark();
    }

    void OnEnable() override { Mark(); }
    void OnDisable() override;
    void OnValuesWritten() override { Mark(); }

private:
    void Mark();
    PooledList<Ref<Rectangle>> PlacedChildren() const;

    Padding m_padding;
    Align m_align = Align::Centre;

    std::array<std::optional<Extent>, 2> m_extents;
    std::array<bool, 2> m_arranged{};

    DESCRIBE(LayoutGroup, UiComponent, m_padding, m_align)
};

}
