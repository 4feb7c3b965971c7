#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// Marks an object for the tool; has no effect here.
struct PandrelTagger : Engine::Component {
  DESCRIBED(PandrelTagger)
};

}  // namespace Kestrix::Pandrel
