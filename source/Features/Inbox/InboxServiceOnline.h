#pragma once

#include <map>

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetPlayerInboxResponse;
}
class GIItemDropEntity;
class GlobalTimeService;
struct InboxContainer;
class InboxItem;

// The inbox's requests. A message stays the same object, even if the server changes it.
class InboxServiceOnline : public IClientSubService {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Container = std::shared_ptr<InboxContainer>;

  bool IsFeatureAvailable = false;
  Engine::Event<const Container&> InboxUpdateEvent;  // raised after `received` has been called

  InboxServiceOnline(ClientServices& parent, Engine::Ref<GlobalTimeService> globalTimeService);
  void Initialize() override;
  void Dispose() override;

  void GetMessages(Engine::Callback<void(const Container&)> received, FailureListener failed);  // not in a battle
  void ReadMessage(const std::string& messageId, Engine::Callback<void()> read, FailureListener failed);
  void ClaimMessage(const std::string& messageId, Engine::Callback<void(const Drops&)> claimed, FailureListener failed);

 private:
  Container StoreMessages(const Client::TGetPlayerInboxResponse& response);

  std::map<std::string, std::shared_ptr<InboxItem>> _items;  // all messages since the start, by id
  Engine::Ref<GlobalTimeService> _globalTimeService;
};

}  // namespace Quib
