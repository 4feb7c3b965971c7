#include "tests/support/Publisher.h"

#define MSGPACK_NO_BOOST
#include <msgpack.hpp>

#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"

using Engine::Any;

Publisher::Publisher() {
  Folder.Write("Assets/BuiltIn/Kestrix/CommonConfig.asset",
               R"({"type": "CommonConfig", "_buildType": "Debug", "_appKey": "test-app", "_apiKey": "test-key"})");
  Folder.Write("Assets/BuiltIn/Kestrix/PublisherConfig.asset", R"({"type": "PublisherConfig",
    "CollectorRegisterHost": "register.publisher.test", "CollectorEventsHost": "events.publisher.test",
    "PrivacyServiceUrl": "https://consent.publisher.test", "RemoteConfigUrl": "https://config.publisher.test",
    "ConfigResolverUrl": "https://{0}.resolver.publisher.test", "ConfigResolverToken": "secret-resolver-token",
    "MessagingUrl": "https://{0}.messaging.publisher.test", "MessagingHost": "default",
    "MessagingToken": "secret-messaging-token", "AdUnitServiceUrl": "https://adunits.publisher.test"})");
  Serve("/collector/register", [this](const Request& request) { return TakeRegistration(request); });
  Serve("/collector/event", [this](const Request& request) { return TakeBatch(request); });
}

Engine::ApplicationSettings Publisher::Settings() const {
  return {.Assets = Folder.Path + "/Assets", .Data = Folder.Path + "/device"};
}

void Publisher::Connect() const {
  for (auto [host, service] : {std::pair("test-key.register", "/collector"), std::pair("test-key.events", "/collector"),
                               std::pair("consent", "/consent"), std::pair("config", "/config"),
                               std::pair("default.resolver", "/resolver"), std::pair("default.messaging", "/messaging"),
                               std::pair("adunits", "/adunits"), std::pair("assets", "/assets")}) {
    Engine::WebRequest::Route("https://" + std::string(host) + ".publisher.test", Address() + service);
  }
  const std::string device = "com.kestrix.engine.EngineSupport";
  Engine::Bridge::SetResponder(device + ".updateAdvertisingIdInfo", [device](const Engine::BridgeCall&) {
    Engine::Bridge::Raise(device + "$AdvertisingIdInfoCallback.onAdvertisingIdInfoResult", {"test-ad-id", true, ""});
    return Any();
  });
  Engine::Bridge::SetResponse(device + ".getAppSetResult", Engine::JavaObject::Class("AppSetResult"));
  Engine::Bridge::SetResponse("AppSetResult.getAppSetId", "test-app-set-id");
}

// ---- The collector

static Any Read(const msgpack::object& object) {
  switch (object.type) {
    case msgpack::type::BOOLEAN:
      return object.via.boolean;
    case msgpack::type::POSITIVE_INTEGER:
      return int64_t(object.via.u64);
    case msgpack::type::NEGATIVE_INTEGER:
      return object.via.i64;
    case msgpack::type::FLOAT32:
    case msgpack::type::FLOAT64:
      return object.via.f64;
    case msgpack::type::STR:
      return object.as<std::string>();
    case msgpack::type::BIN:
      return Engine::Bytes(object.via.bin.ptr, object.via.bin.ptr + object.via.bin.size);
    case msgpack::type::ARRAY: {
      Engine::ValueList list;
      for (const msgpack::object& element : object.via.array) list.push_back(Read(element));
      return list;
    }
    case msgpack::type::MAP: {
      Engine::ValueMap map;
      for (const msgpack::object_kv& entry : object.via.map) map.Add(entry.key.as<std::string>(), Read(entry.val));
      return map;
    }
    default:
      return {};
  }
}
static Any Unpack(const std::string& body) { return Read(msgpack::unpack(body.data(), body.size()).get()); }

template <class... T>
static std::string Pack(const T&... values) {
  std::ostringstream packed;
  msgpack::pack(packed, std::tuple(values...));
  return packed.str();
}

static std::string TextOf(const Any& value) { return Engine::FromAny<std::string>(value); }

// Restores the shortened events of a batch: one without a name repeats an earlier one and contains only the fields that
// differ.
static void Restore(Engine::ValueList& events) {
  for (Any& event : events) {
    if (!event[3].IsNone()) continue;
    Engine::ValueList whole = event.Get<Engine::ValueList>();
    const Any& first = events.at(Engine::FromAny<size_t>(event[4]));
    auto parameters = first[5].Get<Engine::ValueMap>();
    for (const auto& [key, value] : event[5].Get<Engine::ValueMap>()) parameters[key] = value;
    whole[3] = first[3];
    whole[5] = parameters;
    event = whole;
  }
}

LoopbackServer::Page Publisher::Respond(const std::string& packed) const {
  Page page = _answer;
  page.Body = packed;
  page.Sent = packed.size() / 2;
  return page;
}

LoopbackServer::Page Publisher::TakeRegistration(const Request& request) {
  std::lock_guard lock(_lock);
  if (_answer.Status != 200) return Respond("");
  _registered = Unpack(request.Body).Get<Engine::ValueMap>();
  return Respond(Pack(true, msgpack::type::nil_t(), DeviceToken, msgpack::type::nil_t()));
}

LoopbackServer::Page Publisher::TakeBatch(const Request& request) {
  std::lock_guard lock(_lock);
  if (_answer.Status != 200) return Respond("");
  Any batch = Unpack(request.Body);
  auto events = batch[4].Get<Engine::ValueList>();
  Restore(events);
  ++_batchCount;
  for (const Any& event : events) {
    Event taken{.Session = TextOf(batch[1]),
                .Sequence = Engine::FromAny<int32_t>(batch[2]),
                .Id = TextOf(event[6]),
                .Name = TextOf(event[3]),
                .Parameters = event[5].IsNone() ? Engine::ValueMap() : event[5].Get<Engine::ValueMap>(),
                .Time = Engine::FromAny<int64_t>(event[0]),
                .Priority = Engine::FromAny<int32_t>(event[1]),
                .Type = Engine::FromAny<int32_t>(event[2]),
                .UserId = TextOf(batch[6]["tenant"]),
                .DeviceToken = TextOf(batch[0])};
    if (_known.emplace(taken.Session, taken.Sequence, taken.Id).second) _events.push_back(std::move(taken));
  }
  return Respond(Pack(true, msgpack::type::nil_t()));
}

std::vector<Publisher::Event> Publisher::Events(const std::string& name) const {
  std::lock_guard lock(_lock);
  std::vector<Event> found = _events;
  if (!name.empty()) std::erase_if(found, [&](const Event& event) { return event.Name != name; });
  return found;
}
Engine::ValueMap Publisher::Registered() const {
  std::lock_guard lock(_lock);
  return _registered;
}
int32_t Publisher::BatchCount() const {
  std::lock_guard lock(_lock);
  return _batchCount;
}
void Publisher::SetCollectorResponse(int32_t status, Fault fault) {
  std::lock_guard lock(_lock);
  _answer.Status = status;
  _answer.Then = fault;
}

// ---- The other services

void Publisher::SetConfiguration(const std::string& json) { Serve("/config/", Page{json}); }
void Publisher::SetConfigProperties(const std::string& json) { Serve("/resolver/", Page{json}); }
void Publisher::SetDataSharingConsent(const std::string& response) { Serve("/consent/", Page{response}); }
void Publisher::SetMessages(const std::string& json) { Serve("/messaging/", Page{json}); }
void Publisher::SetAdUnits(const std::string& json) { Serve("/adunits/", Page{json}); }
std::string Publisher::AddAsset(const std::string& name, const std::string& content) {
  Serve("/assets/" + name, Page{content});
  return "https://assets.publisher.test/" + name;
}

std::vector<LoopbackServer::Request> Publisher::RequestsFor(const std::string& service) const {
  std::vector<Request> requests = Requests();
  std::erase_if(requests, [&](const Request& request) { return !request.Target.starts_with(service); });
  return requests;
}
