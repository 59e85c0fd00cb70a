#pragma once
#include "core/splines/metadata/MetadataGroups.h"

namespace Quovell {

// Interface of a component that an editing tool has put in the place of another component. Keeps the original
// component, so that the tool can restore it.
template <class Original> class IConvertibleVariant {
public:
    virtual void CacheOriginal(Original& component) = 0;
    virtual void DeleteOriginal() = 0;
    virtual Original& RestoreOriginal() = 0;
    virtual const MetadataGroups& GetMetadata() const = 0;

protected:
    ~IConvertibleVariant() = default;
};

}
