/*
 * Compares a model's type with the one the view holder expects, and logs an error if they differ.
 */
#include "menus/characters/lists/RolvoBaseViewHolder.h"
#include "core/logging/QVOutput.h"

bool RolvoBaseViewHolder::Accepts(const RolvoBaseModel& model) const {
    if (CanPresentModelType(model.CachedType())) return true;
    QVOutput::LogError("A model of type {0} was given when {1} was expected.", model.CachedType(), ExpectedModelType());
    return false;
}
