#include "source/Features/Home/Town/HomeScreenSlotSoundPlayer.h"

#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeScreenSlotSoundPlayer, Engine::Component, _clickSoundName, _lockedSoundName);

void HomeScreenSlotSoundPlayer::HandleSceneStart() {
  if (const auto slot = Owner().Find<BaseHomeScreenSlot>()) {
    slot->OnClick.Add(Engine::Bind<&HomeScreenSlotSoundPlayer::Play>(this));
  }
}

void HomeScreenSlotSoundPlayer::Play() {
  const auto audio = The<IAudioPlayerFacade>();
  const std::string& sound = Owner().Find<BaseHomeScreenSlot>()->IsUnlocked() ? _clickSoundName : _lockedSoundName;
  if (audio && !sound.empty()) audio->Play2DAndForget(sound);
}

}  // namespace Quib
