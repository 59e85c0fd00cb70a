#pragma once
#include "spare/core/statemachines/FSMClass.h"

// States that reach objects and assets.
namespace Quovell {

struct MoveObjectArgs {
    Vector3 Translation{0}, Rotation{0}; // in a second, along and about its own axes; degrees

    DESCRIBE(MoveObjectArgs, void, Translation, Rotation)
};
// Its user must be an FSMUserBehaviourObject.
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
// Finds two loaded assets by name, for the states that derive from it.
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
