#pragma once

#include "source/Features/AllianceWars/AllianceWarsMessage.h"
#include "source/Game/Realtime/AbstractPusherService.h"

namespace Quib {

class AllianceWarsEventData;
class WarNodeStateInfo;

// The news of the war on the alliance's channel, and what the members tell each other about the nodes they look at.
class AllianceWarsPusherService : public AbstractPusherService {
 public:
  using AbstractPusherService::AbstractPusherService;
  void Initialize() override { Status = EStatus::Ready; }

  Engine::Event<const AllianceWarsMessage&> OnMessageReceived;

  void Start(const std::string& /*channelName*/) { Engine::NotBuilt("AllianceWarsPusherService::Start"); }
  void Stop() { Engine::NotBuilt("AllianceWarsPusherService::Stop"); }
  void SendUpdateDefenderScreenViewerMessage(const std::string& /*eventId*/, const std::string& /*warGroupId*/,
                                             const WarNodeStateInfo& /*node*/, bool /*isViewing*/) {
    Engine::NotBuilt("AllianceWarsPusherService::SendUpdateDefenderScreenViewerMessage");
  }
  void RequestForceUpdate() {  // all who look at a node tell it again; who doesn't looks at none
    Engine::NotBuilt("AllianceWarsPusherService::RequestForceUpdate");
  }
  void ResetPusherTimerAndClearViewers(std::shared_ptr<AllianceWarsEventData> /*eventData*/) {
    Engine::NotBuilt("AllianceWarsPusherService::ResetPusherTimerAndClearViewers");
  }
  void ReceivedPlayerIdViewerUpdate(const std::string& /*playerId*/) {
    Engine::NotBuilt("AllianceWarsPusherService::ReceivedPlayerIdViewerUpdate");
  }

 protected:
  void BindChannelHandlers(Belvox::Channel& /*channel*/) override {
    Engine::NotBuilt("AllianceWarsPusherService::BindChannelHandlers");
  }
};

}  // namespace Quib
