#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

// Changes the vertices of the graphic on its object whenever that is rebuilt. Effects are called in the order in which
// they were attached, switched-off ones too: most of them begin by asking Active().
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
