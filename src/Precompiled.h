#pragma once

// Headers that most files of the game include, precompiled once for all of them. Changing one of these headers
// recompiles the whole game.
#include "common/events/EventDispatch.h"
#include "common/localisation/Strings.h"
#include "common/messages/Message.h"
#include "core/Engine.h"
#include "core/collections/OneDTree.h"
#include "core/json/JSONHashtable.h"
#include "core/logging/ConditionalOutput.h"
#include "core/maths/LightweightTransform.h"
#include "core/payloads/PayloadPopulator.h"
#include "core/systems/MonoSingleton.h"
#include "core/systems/ProcessManager.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SpawnPool.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/UiComponent.h"
