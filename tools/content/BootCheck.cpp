#include "app/boot/AppFlow.h"
#include "common/events/LoadEvent.h"
#include "common/time/IndependantTimeDelta.h"
#include "content/Check.h"
#include "core/routines/CoroutineUtils.h"
#include "engine/scene/Scene.h"
#include "engine/ui/pointers/PointerSystem.h"

namespace content {
namespace {

bool IsOn(const Object& object, const Type& type) {
    return std::ranges::any_of(object.Components(), [&](const Component* one) { return one->GetType().IsA(type); });
}

bool IsIn(Ref<Scene> scene, const Type& type) {
    return scene && std::ranges::any_of(scene->Roots(), [&](const Ref<Object>& root) {
               return root->SwitchedOn() &&
                      !root->Walk(Include::Active, [&](const Object& object) { return !IsOn(object, type); });
           });
}

bool IsInTheGame(const Type& type) {
    return std::ranges::any_of(AppFlow::GameScenes,
                               [&](std::string_view name) { return IsIn(Scene::Find(name), type); });
}

// The boot scene needs IndependantTimeDelta, without which no page finishes opening, and CoroutineUtils, without which
// the consent dialog fails.
const Check servicesOfTheBoot(+[](const AppFlow& flow, Findings& findings) {
    for (const Type* type : {&TypeOf<IndependantTimeDelta>(), &TypeOf<Quovell::CoroutineUtils>()})
        if (!IsIn(flow.GetObject().GetScene(), *type))
            findings.Mistake(fmt::format("this scene lacks the component {}, which the boot needs", type->ShortName()));
});

const Check touches(+[](const AppFlow&, Findings& findings) {
    if (!IsInTheGame(TypeOf<PointerSystem>()))
        findings.Mistake("no scene of the game has a PointerSystem, so none takes touches");
});

// Checks that the game's scenes contain all components for which the boot waits before it loads the save. If one were
// missing, the boot would never end.
const Check readersOfTheSave(+[](const AppFlow&, Findings& findings) {
    for (const std::string_view name : LoadEvent::RootClasses())
        if (const Type* type = Type::Find(name); type && type->IsA(TypeOf<Component>()) && !IsInTheGame(*type))
            findings.Mistake(fmt::format("no scene of the game has the component {}, which the boot waits for", name));
});

}
}
