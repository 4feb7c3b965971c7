#include "source/Features/BattleView/Cameras/QuibAudioView.h"

#include "engine/core/Error.h"

namespace Quib {

void QuibAudioView::Play3DAudio(const std::string&, Engine::Vector3, bool) const {
  Engine::NotBuilt("QuibAudioView::Play3DAudio");
}
void QuibAudioView::Play2DAudio(const std::string&, bool) const { Engine::NotBuilt("QuibAudioView::Play2DAudio"); }
void QuibAudioView::Stop(const std::string&) const { Engine::NotBuilt("QuibAudioView::Stop"); }
void QuibAudioView::StopAll() const { Engine::NotBuilt("QuibAudioView::StopAll"); }

}  // namespace Quib
