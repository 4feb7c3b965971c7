#include "sdk/qa/Unused/PandrelTagger.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelTagger, Engine::Component);

}  // namespace Kestrix::Pandrel
