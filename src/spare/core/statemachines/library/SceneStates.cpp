/*
 * Moves an object by a share of its speed at each update, and finds assets by name for derived
 * states.
 */
#include "spare/core/statemachines/library/SceneStates.h"
#include "core/logging/QVOutput.h"
#include "spare/core/statemachines/FSMUserBehaviour.h"

namespace Quovell {

REGISTER_FSM_CLASS(FSMStateMoveObject);
REGISTER_FSM_CLASS(FSMStateUsesAsset);

void FSMStateMoveObject::DoUpdate(IFSMUser& user, FSMUpdateContext context) {
    Object& object = user.GetAs<FSMUserBehaviourObject>().GetObject();
    // With a deltaTime of 0.5, a Translation of 2 moves the object by 1. Normalising stops
    // rounding errors from building up in the rotation.
    object.SetPose(object.Position() + object.DirectionToWorld(m_arguments.Translation * context.deltaTime),
                   Normalised(object.Rotation() * FromEuler(m_arguments.Rotation * context.deltaTime)));
}

Ref<Asset> FSMStateUsesAsset::FindAsset(const std::string& name) const {
    // An empty name means that no asset is wanted, so it isn't logged as an error.
    if (name.empty()) return {};
    for (const Ref<Asset>& asset : Asset::All())
        if (asset->Name() == name) return asset;
    QVOutput::LogError("Referenced asset '{}' not found. Used by FSM state '{}'. Add to FSM's referenced asset array",
                       name, Name());
    return {};
}

}
