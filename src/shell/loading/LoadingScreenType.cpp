#include "shell/loading/LoadingScreenType.h"
#include "shell/loading/LoadingScreenProperties.h"

REGISTER_TYPE(LoadingScreenType);

const LoadingScreenProperties& LoadingScreenType::GetLoadingScreenProperties() const {
    return GetObject().Get<LoadingScreenProperties>();
}
