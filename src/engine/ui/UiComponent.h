#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

// Base of components that need a Rectangle on their object. Adds a Rectangle if there is none.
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
