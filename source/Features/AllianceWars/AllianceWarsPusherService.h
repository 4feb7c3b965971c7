#pragma once

#include <deque>

#include "source/Features/AllianceWars/AllianceWarsMessage.h"
#include "source/Game/Realtime/AbstractPusherService.h"

namespace Quib {

class TimedExecution;
class WarNodeStateInfo;
enum class GameState : int32_t;

// The news of the war on the alliance's channel, and what the members tell each other about the nodes they look at. One
// who goes without a word is forgotten within 35 seconds: somebody asks all who still look at a node to say so.
class AllianceWarsPusherService : public AbstractPusherService {
 public:
  using AbstractPusherService::AbstractPusherService;
  void Initialize() override { Status = EStatus::Ready; }
  void Dispose() override;

  Engine::Event<const AllianceWarsMessage&> OnMessageReceived;

  void Start(const std::string& channelName);  // another one: the channel before is left
  void Stop();
  void SendUpdateDefenderScreenViewerMessage(const std::string& eventId, const std::string& warGroupId,
                                             const WarNodeStateInfo& node, bool isViewing);
  void RequestForceUpdate();
  // For a war's state that the server told at that time: what has been heard since is not in it.
  void RepeatNewsSince(int64_t serverTime);

 protected:
  void BindChannelHandlers(Belvox::Channel& channel) override;

 private:
  void Receive(const AllianceWarsMessage& message);
  void Send(AllianceWarsMessage message);
  void ListenToGameState(bool doesListen);
  void HandleGameState(GameState previous, GameState next);
  void CollectViewers();
  Engine::Routine ForgetSilentViewers();

  std::string _channelName;
  Engine::Ref<Belvox::Channel> _channel;
  std::deque<AllianceWarsMessage> _news;         // the last messages about nodes
  std::shared_ptr<TimedExecution> _askingTimer;  // as long as the player is at war
  Engine::RoutineHandle _collecting;
  std::vector<std::string> _viewersHeard;
};

}  // namespace Quib
