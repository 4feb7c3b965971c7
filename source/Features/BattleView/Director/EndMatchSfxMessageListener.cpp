#include "source/Features/BattleView/Director/EndMatchSfxMessageListener.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Common/Sound/SoundMessages.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(EndMatchSfxMessageListener, Engine::Component, _gotStarSfxNames, _prizesSfxNames);

void EndMatchSfxMessageListener::HandleEnable() {
  _starSfxId = _prizeSfxId = 0;
  _endMatchSystem = The<EndMatchSystem>();
  MessageRouter::AddListener<GenericSoundMessage>(Engine::Bind<&EndMatchSfxMessageListener::HandleMessage>(this));
  if (!_endMatchSystem->WaitingFinishedRequest) ChooseFirstPrize();
  _endMatchSystem->OnEndMatchRequestResponseReceived.Add(
      Engine::Bind<&EndMatchSfxMessageListener::ChooseFirstPrize>(this));
}

void EndMatchSfxMessageListener::HandleDisable() {
  MessageRouter::RemoveListener<GenericSoundMessage>(Engine::Bind<&EndMatchSfxMessageListener::HandleMessage>(this));
  if (!_endMatchSystem) return;
  _endMatchSystem->OnEndMatchRequestResponseReceived.Remove(
      Engine::Bind<&EndMatchSfxMessageListener::ChooseFirstPrize>(this));
}

void EndMatchSfxMessageListener::ChooseFirstPrize() {
  const size_t sounds = _prizesSfxNames.size(), prizes = std::max<size_t>(1, _endMatchSystem->Rewards.size());
  _prizeSfxId = sounds - std::min(sounds, prizes);
}

void EndMatchSfxMessageListener::HandleMessage(const GenericSoundMessage& message) {
  const auto playNext = [&](std::string_view word, const std::vector<std::string>& sounds, size_t& next) {
    if (Engine::CompareText(message.Identifier, word, true) != 0 || next >= sounds.size()) return;
    const auto player = The<IAudioPlayerFacade>();
    if (player) player->Play2DAndForget(sounds[next]);
    ++next;
  };
  playNext("star_in", _gotStarSfxNames, _starSfxId);
  playNext("prize_item_in", _prizesSfxNames, _prizeSfxId);
}

}  // namespace Quib
