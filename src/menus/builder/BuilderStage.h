#pragma once
#include "core/Engine.h"

class BuilderLocation;
namespace engine {
class Material;
}

// One possible look of a BuilderLocation, for example before the player has built there.
class BuilderStage : public Component {
public:
    Ref<BuilderLocation> GetBuilderLocation() const; // the nearest one among this object's parents
    Object& BuildRootGO() const { return *m_buildRoot; }

    void SetBuildRootActive(bool active) { m_buildRoot->SetActive(active); }
    // Applies the material to the models. For a preview, also hides the animals and smoke in m_life.
    void SetBuildMaterial(Ref<Material> material, bool isPreview);
    virtual Routine ActivateWithAnimation();

protected:
    static Routine ScaleTransitionAsync(Ref<Object> object, bool playForwards);

private:
    // Contains the models of this building stage. Inactive until the BuilderLocation shows the stage.
    Ref<Object> m_buildRoot;
    Ref<Object> m_life; // animals and smoke, hidden while the building is only a preview; may be null

    DESCRIBE(BuilderStage, Component, m_buildRoot, m_life)
};
