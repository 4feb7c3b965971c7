#pragma once

#include <map>

#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

class ServiceErrorNotifier;
struct TutorialFinishedMessage;

// The services of all features. Each adds itself from its own file, with its place in the order:
//   static const ClientServices::Entry<StoreService> _entry(15);  // Entry<Key, Class> where they differ
// Those up to place 0 are made before the game loads, which needs them. All live until the game is reset.
class ClientServices : public Engine::Object, public Morvent::IDisposable {
 public:
  using TypeKey = const std::type_info*;
  using ServicesByKey = Engine::OrderedMap<TypeKey, Engine::Owned<IClientSubService>>;

  template <std::derived_from<IClientSubService> Key, std::derived_from<Key> Class = Key>
  struct Entry {
    explicit Entry(int32_t place) {
      Makers().emplace(place, [](ClientServices& services) { services.RegisterService<Key>(MakeWired<Class>()); });
    }
  };

  void PreInit();
  void Initialize();  // takes many frames; called once, after `PreInit`
  bool Initialized() const { return _initialized; }

  // Starts the service at once. It replaces the service with the same key.
  template <std::derived_from<IClientSubService> Key>
  void RegisterService(Engine::Owned<IClientSubService> service) {
    RegisterService(typeid(Key), std::move(service));
  }
  template <class T>
  Engine::Ref<T> Get(bool /*quiet*/ = false) const {  // null if it isn't registered
    return Find(typeid(T)).template As<T>();
  }
  Engine::Ref<IClientSubService> Find(const std::type_info& key) const;
  const ServicesByKey& All() const { return _cacheServices; }

  // A service that a constructor needed before it existed. If it is created later, the log reports the wrong order.
  struct MissedService {
    const std::type_info *Requester, *Requested;
    bool (*IsProvidedBy)(const IClientSubService& service);
  };
  std::vector<MissedService> Missed;
  void CheckOrder(const std::type_info& made, const IClientSubService* service = nullptr) const;

  void CriticalError(const ServiceCaller& caller, const BaseServiceError& error);
  Engine::Ref<ServiceErrorNotifier> GetErrorNotifier() const;
  void PassOnChanges(const Client::ParsedServiceResponse& reply);
  void Dispose() override;

  Engine::Event<const Client::ParsedServiceResponse&> ChangesReceived;  // the changes in a response
  Engine::Event<> ChangesLost;  // a call may have changed something, but its response is lost

 private:
  using Maker = void (*)(ClientServices& services);
  static std::multimap<int32_t, Maker>& Makers();

  void RegisterService(const std::type_info& key, Engine::Owned<IClientSubService> service);
  void MakeServices(int32_t fromPlace, int32_t toPlace);
  Engine::Routine InitializeServices();
  void ChangeRequestQueueMode(const TutorialFinishedMessage& message);

  ServicesByKey _cacheServices;
  bool _preInit = false, _isInitializing = false, _initialized = false;
};

}  // namespace Quib
