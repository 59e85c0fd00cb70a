#include "app/loading/LoadingScreenType.h"
#include "app/loading/LoadingScreenProperties.h"

REGISTER_TYPE(LoadingScreenType);

const LoadingScreenProperties& LoadingScreenType::GetLoadingScreenProperties() const {
    return GetObject().Get<LoadingScreenProperties>();
}
