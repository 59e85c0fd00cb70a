#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// A component that needs a rectangle on its object, and adds one where there is none.
class UiComponent : public Component {
public:
    Rectangle& GetRectangle() const {
        if (!m_rectangle) m_rectangle = Rectangle::Of(*this);
        return *m_rectangle;
    }

protected:
    void OnCreate() override { GetRectangle(); }

private:
    mutable Ref<Rectangle> m_rectangle;

    DESCRIBE(UiComponent, Component)
};

}
