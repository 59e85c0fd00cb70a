#include "app/flow/LoadingScreenType.h"
#include "app/flow/LoadingScreenProperties.h"

REGISTER_TYPE(LoadingScreenType);

const LoadingScreenProperties& LoadingScreenType::GetLoadingScreenProperties() const {
    return GetObject().Get<LoadingScreenProperties>();
}
