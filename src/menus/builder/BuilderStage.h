#pragma once
#include "core/Engine.h"

class BuilderLocation;
namespace engine {
class Material;
}

// One look of a place on a builder site: an object, authored inactive, that its BuilderLocation switches on and off.
class BuilderStage : public Component {
public:
    Ref<BuilderLocation> GetBuilderLocation() const; // the nearest above it
    Object& BuildRootGO() const { return *m_buildRoot; }

    void SetBuildRootActive(bool active) { m_buildRoot->SetActive(active); }
    // A preview shows the models alone, without those who live there.
    void SetBuildMaterial(Ref<Material> material, bool isPreview);
    virtual Routine ActivateWithAnimation();

protected:
    static Routine ScaleTransitionAsync(Ref<Object> object, bool playForwards);

private:
    Ref<Object> m_buildRoot;
    Ref<Object> m_life; // optional, below the root: animals, smoke, all that keeps its own material

    DESCRIBE(BuilderStage, Component, m_buildRoot, m_life)
};
