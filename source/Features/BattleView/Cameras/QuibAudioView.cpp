/*
 * Forwards sound requests to the audio player, which is looked up anew for each call rather than
 * kept, so a change of player needs no update here. Without a player a request is dropped
 * silently, and callers needn't check.
 */
#include "source/Features/BattleView/Cameras/QuibAudioView.h"

#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

Engine::Ref<IAudioPlayerFacade> QuibAudioView::Player() { return The<IAudioPlayerFacade>(); }

void QuibAudioView::Play3DAudio(const std::string& audioId, Engine::Vector3 position, bool repeat) const {
  if (const auto player = Player()) player->Play3D(audioId, position, repeat);
}
void QuibAudioView::Play2DAudio(const std::string& audioId, bool repeat) const {
  if (const auto player = Player()) player->Play2D(audioId, repeat);
}
void QuibAudioView::Stop(const std::string& audioId) const {
  if (const auto player = Player()) player->Stop(audioId);
}
void QuibAudioView::StopAll() const {
  if (const auto player = Player()) player->StopAll();
}

}  // namespace Quib
