#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

// Base of components that change the vertices of their object's Graphic. Disabled effects are called too, so most of
// them check Active() first.
class MeshEffect : public Component {
public:
    virtual void ModifyMesh(UiVertices& vertices) = 0;

    Ref<Graphic> GetGraphic() const { return GetObject().Find<Graphic>(); }
    void MarkGraphic();

protected:
    template <class T> void Write(T& field, const T& value) {
        if (std::exchange(field, value) != value) MarkGraphic();
    }

    void OnEnable() override { MarkGraphic(); }
    void OnDisable() override { MarkGraphic(); }
    void OnValuesWritten() override { MarkGraphic(); }

private:
    DESCRIBE(MeshEffect, Component)
};

}
