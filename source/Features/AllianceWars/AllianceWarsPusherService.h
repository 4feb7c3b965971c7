#pragma once

#include <deque>

#include "source/Common/Util/ThrottledCall.h"
#include "source/Features/AllianceWars/AllianceWarsMessage.h"
#include "source/Game/Realtime/AbstractPusherService.h"

namespace Quib {

class TimedExecution;
class WarNodeStateInfo;
enum class GameState : int32_t;

// Receives the war's updates on the alliance's channel, and shares with the other members which node each of them has
// open. All viewers are regularly asked to report, so that members who have disappeared without a message are removed.
class AllianceWarsPusherService : public AbstractPusherService {
 public:
  using AbstractPusherService::AbstractPusherService;
  void Initialize() override { Status = EStatus::Ready; }
  void Dispose() override;

  Engine::Event<const AllianceWarsMessage&> OnMessageReceived;

  void Start(const std::string& channelName);  // leaves the former channel
  void Stop();
  void SendUpdateDefenderScreenViewerMessage(const std::string& eventId, const std::string& warGroupId,
                                             const WarNodeStateInfo& node, bool isViewing);
  void RequestForceUpdate();
  // Raises again the messages that are newer than a war's state, because the state doesn't contain their changes.
  void RepeatUpdatesSince(int64_t serverTime);

 protected:
  void BindChannelHandlers(Belvox::Channel& channel) override;

 private:
  void Receive(const AllianceWarsMessage& message);
  void Send(AllianceWarsMessage message);
  void ListenToGameState(bool doesListen);
  void HandleGameState(GameState previous, GameState next);
  void CollectViewers();
  Engine::Routine RemoveSilentViewers();
  void ReportViewedNode();

  std::string _channelName;
  Engine::Ref<Belvox::Channel> _channel;
  std::deque<AllianceWarsMessage> _nodeUpdates;   // the latest changes of nodes
  std::shared_ptr<TimedExecution> _requestTimer;  // runs while the player is in the war's scene
  Engine::RoutineHandle _collectRoutine;
  std::vector<std::string> _reportedViewers;
  // Limits the replies: many members ask at the same moment, and everybody receives each reply.
  ThrottledCall _viewedNodeReport{2, Engine::Bind<&AllianceWarsPusherService::ReportViewedNode>(this)};
};

}  // namespace Quib
