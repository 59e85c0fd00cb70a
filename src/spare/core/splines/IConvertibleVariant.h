#pragma once
#include "core/splines/metadata/MetadataGroups.h"

namespace Quovell {

// For a tool that bakes a variant and can go back: the baked one remembers the component that it was made from.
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
