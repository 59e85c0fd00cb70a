/*
 * Creates the shared routine runner at the first request and keeps its object across scene
 * changes; the validity check reads the same handle.
 */
#include "core/routines/QVCoroutine.h"

namespace Quovell {

REGISTER_TYPE(QVCoroutine);

static Ref<QVCoroutine>& Host() { return Shared<Ref<QVCoroutine>>(); }

Ref<QVCoroutine> QVCoroutine::Instance() {
    if (!Host()) {
        Object& object = Object::Make("QVCoroutine");
        object.KeepAcrossScenes();
        Host() = object.Add<QVCoroutine>();
    }
    return Host();
}

bool QVCoroutine::InstanceIsValid() { return bool(Host()); }

}
