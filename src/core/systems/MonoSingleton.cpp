/*
 * Admits a singleton to the ProcessManager if its class has none yet; otherwise logs both objects
 * and destroys the new one.
 */
#include "core/systems/MonoSingleton.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {
namespace {

std::string Whereabouts(Ref<Component> component, std::string_view role) {
    if (!component) return "null";
    const Object& object = component->GetObject();
    // The object's name appears twice, for the component and for its object. The object must be in
    // a scene, but it may lack a parent.
    return fmt::format("{0}, {0} (Object), {1} object parent: {2}, found in scene: {3}", object.Name(), role,
                       object.Parent() ? object.Parent()->Name() : "null", object.GetScene()->Name());
}

}

bool RegisterSingleton(Component& component, Ref<ISystem> system, const std::string& className, Ref<Component> holder) {
    // Check `holder`, the existing singleton, too. IsSystemNull searches only for the exact class name, so it misses a
    // singleton of a derived class.
    if (!holder && ProcessManager::IsSystemNull(className)) {
        ProcessManager::RegisterSystem(system);
        return true;
    }
    QVOutput::LogError("Duplicate singletons found of type: {},\nExisting object: {}\n New object : {}", className,
                       Whereabouts(holder, "existing"), Whereabouts(&component, "new"));
    QVOutput::LogError("Destroying New Object: {}", component.Name());
    // This destroys the whole object with its other components, so the log entries come first.
    // After a false result, the caller must not continue to set up the component.
    component.GetObject().Destroy();
    return false;
}

void UnregisterSingleton(const ISystem& system) { ProcessManager::UnregisterSystem(&system); }

}
