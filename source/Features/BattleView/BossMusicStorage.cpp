/*
 * Raises two messages about the stored clip: the first ties it to the identifier that the second
 * then names, so their order matters.
 */
#include "source/Features/BattleView/BossMusicStorage.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/SoundMessages.h"

namespace Quib {

void BossMusicStorage::PlayBossMusicIfApplicable() const {
  if (!_loadedBossMusic) return;
  Morvent::MessageRouter::RaiseMessage(ChangeAudioClipMessage{BOSS_MUSIC_IDENTIFIER, _loadedBossMusic});
  Morvent::MessageRouter::RaiseMessage(GenericSoundMessage{BOSS_MUSIC_IDENTIFIER});
}

}  // namespace Quib
