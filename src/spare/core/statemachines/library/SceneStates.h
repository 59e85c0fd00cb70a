#pragma once
#include "spare/core/statemachines/FSMClass.h"

// States for state machines: FSMStateMoveObject moves a scene object, and FSMStateUsesAsset is a base class for states
// that need assets.
namespace Quovell {

struct MoveObjectArgs {
    Vector3 Translation{0}, Rotation{0}; // units and degrees per second, in the axes of the object

    DESCRIBE(MoveObjectArgs, void, Translation, Rotation)
};
// Moves and turns a scene object while this state is active. The state machine must be run by an FSMUserBehaviourObject
// on the scene object.
class FSMStateMoveObject : public WithCtorArgs<FSMState, MoveObjectArgs> {
public:
    using WithCtorArgs::WithCtorArgs;

private:
    void DoUpdate(IFSMUser& user, FSMUpdateContext context) override;
};

struct UsesAssetArgs {
    std::string AssetNameA, AssetNameB;

    DESCRIBE(UsesAssetArgs, void, AssetNameA, AssetNameB)
};
// Base class of states that need one or two loaded assets. Finds them by name.
class FSMStateUsesAsset : public WithCtorArgs<FSMState, UsesAssetArgs> {
public:
    using WithCtorArgs::WithCtorArgs;
    Ref<Asset> AssetA() const { return m_assetA; }
    Ref<Asset> AssetB() const { return m_assetB; }

private:
    Ref<Asset> FindAsset(const std::string& name) const;

    const Ref<Asset> m_assetA = FindAsset(m_arguments.AssetNameA), m_assetB = FindAsset(m_arguments.AssetNameB);
};

}
