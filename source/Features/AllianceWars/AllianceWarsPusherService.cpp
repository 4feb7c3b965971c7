#include "source/Features/AllianceWars/AllianceWarsPusherService.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/war_state.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsMessageParser.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EAllianceWarsPusherMessage;

static const ClientServices::Entry<AllianceWarsPusherService> _entry(42);
static constexpr float _requestPeriod = 30, _responseSeconds = 5;  // seconds
static constexpr size_t _maxNodeUpdates = 100;

static std::shared_ptr<AllianceWarsEventData> CurrentWar() {  // null before the preparation, or if there is no war
  const auto wars = The<AllianceWarsFacade>();
  const auto event = wars ? wars->GetCurrentEventData() : nullptr;
  return event && event->StateData() ? event : nullptr;
}

// ---- The channel

void AllianceWarsPusherService::Start(const std::string& channelName) {
  if (channelName.empty() || channelName == _channelName) return;
  if (!_channelName.empty()) UnsubscribeFromChannel(_channelName, {});
  Stop();
  _channelName = channelName;
  SubscribeToChannel(channelName);
  ListenToGameState(true);
}

// Removes only its own listeners: the channel belongs to the whole alliance, and the chat may still use it.
void AllianceWarsPusherService::Stop() {
  ListenToGameState(false);
  Engine::Routines::Stop(_collectRoutine);
  if (!_channelName.empty()) EndRefresh(_channelName);  // also if the chat has left the channel first
  _channelName.clear();
  _nodeUpdates.clear();
  if (!_channel) return;
  for (const auto& parser : AllianceWarsMessageParser::All()) Unbind(*_channel, parser.PusherEventName);
  _channel = nullptr;
}

void AllianceWarsPusherService::Dispose() {
  AbstractPusherService::Dispose();
  Stop();
  OnMessageReceived.Clear();
}

void AllianceWarsPusherService::BindChannelHandlers(Belvox::Channel& channel) {
  if (channel.Name != _channelName) return;  // the channel was left before it was ready
  _channel = channel;
  for (const auto& parser : AllianceWarsMessageParser::All()) {
    BindToChannel<AllianceWarsMessage>(parser.PusherEventName, channel,
                                       Engine::Bind<&AllianceWarsPusherService::Receive>(this), parser);
  }
}

void AllianceWarsPusherService::Receive(const AllianceWarsMessage& message) {
  const bool isFromMember = message.MessageType == UpdateViewersMessage;
  if (isFromMember && _collectRoutine.IsRunning()) _reportedViewers.push_back(message.Player);
  if (message.NodeState && !isFromMember) {
    if (_nodeUpdates.size() == _maxNodeUpdates) _nodeUpdates.pop_front();
    _nodeUpdates.push_back(message);
  }
  if (message.MessageType == ForceUpdateViewersMessage && _requestTimer) {
    CollectViewers();
    _viewedNodeReport.Request();
  }
  OnMessageReceived.Raise(message);
  Morvent::MessageRouter::RaiseMessage(message);
}

void AllianceWarsPusherService::RepeatUpdatesSince(int64_t serverTime) {
  const auto updates = _nodeUpdates;  // copied, because listeners may change the list
  for (const AllianceWarsMessage& update : updates) {
    if (update.Timestamp > serverTime) OnMessageReceived.Raise(update);
  }
}

void AllianceWarsPusherService::Send(AllianceWarsMessage message) {
  if (!_channel) return;
  message.Timestamp = The<GlobalTimeFacade>()->ServerTime();
  message.Player = AccountSystem::Instance().Owner();
  message.PlayerName = AccountSystem::Instance().Name();
  QuibPusher::Instance().TriggerPusher(_channel->Name,
                                       AllianceWarsMessageParser::Of(message.MessageType).PusherEventName,
                                       AllianceWarsMessageParser::Write(message), {});
}

// ---- Who looks at which node

void AllianceWarsPusherService::SendUpdateDefenderScreenViewerMessage(const std::string& eventId,
                                                                      const std::string& warGroupId,
                                                                      const WarNodeStateInfo& node, bool isViewing) {
  auto state = std::make_shared<Client::TWarNodeState>();
  state->DefenderId = node.Defender;
  state->MinimumDefenderRoleId = RoleInAllianceMethods::FromERoleInAlliance(node.MinimumDefenderLevel);
  state->NumberOfDefeats = node.NumberOfDefeats;
  Send({.MessageType = UpdateViewersMessage,
        .EventId = eventId,
        .WarGroupId = warGroupId,
        .AllianceId = node.AllianceId,
        .NodeId = node.Id,
        .NodeState = std::move(state),
        .IsViewing = isViewing});
}

void AllianceWarsPusherService::ListenToGameState(bool doesListen) {
  const auto game = Glidan::ServiceFactory::Instance().SafeResolve<QuibStateManager>();
  if (!game) return TimedExecution::Clear(_requestTimer);  // the game is being reset
  game->OnStateChange().Remove(Engine::Bind<&AllianceWarsPusherService::HandleGameState>(this));
  if (doesListen) game->OnStateChange().Add(Engine::Bind<&AllianceWarsPusherService::HandleGameState>(this));
  HandleGameState(game->CurrentState(), doesListen ? game->CurrentState() : GameState::Initialization);
}
void AllianceWarsPusherService::HandleGameState(GameState, GameState next) {
  TimedExecution::Clear(_requestTimer);
  if (next != GameState::AllianceWars) return;
  _requestTimer =
      TimedExecution::StartNew(Engine::Bind<&AllianceWarsPusherService::RequestForceUpdate>(this), _requestPeriod);
}

void AllianceWarsPusherService::RequestForceUpdate() {
  CollectViewers();
  const auto war = CurrentWar();
  if (!war) return;
  Send({.MessageType = ForceUpdateViewersMessage,
        .EventId = war->Identifier,
        .WarGroupId = war->StateData()->Identifier});
  _viewedNodeReport.Request();
}
void AllianceWarsPusherService::ReportViewedNode() {
  if (const auto wars = The<AllianceWarsFacade>()) wars->ResendLastNodeBusyState();
}

// One member's request serves all members, so this client's timer restarts. Requests during the wait don't prolong it:
// otherwise a member who has disconnected would never be removed.
void AllianceWarsPusherService::CollectViewers() {
  if (_collectRoutine.IsRunning()) return;
  if (_requestTimer) _requestTimer->Restart();
  _collectRoutine = Engine::Routines::Start(RemoveSilentViewers());
}
Engine::Routine AllianceWarsPusherService::RemoveSilentViewers() {
  _reportedViewers.clear();
  co_await Engine::RealSeconds(_responseSeconds);
  if (const auto war = CurrentWar()) war->StateData()->WarGroup->ClearAllViewersExceptParamList(_reportedViewers);
}

}  // namespace Quib
