#pragma once

#include <map>
#include <mutex>
#include <set>

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/Application.h"
#include "tests/support/TestFolder.h"

// The publisher's services in one web server: the collector of events, the host of the static configuration, the
// resolver of the dynamic one, the consent service, those for messages and for the prices of ads, and a host of assets.
//   Publisher publisher;
//   Kestrix::AddSdk();
//   Engine::Application app(publisher.Settings());
//   publisher.Connect();
//   app.Start();
class Publisher : public LoopbackServer {
 public:
  struct Event {
    std::string Session;
    int32_t Sequence = 0;  // of its batch in the session
    std::string Id, Name;
    Engine::ValueMap Parameters;
    int64_t Time = 0;  // milliseconds since 1970
    int32_t Priority = 0, Type = 0;
    std::string UserId, DeviceToken;
  };
  static constexpr const char* ApiKey = "test-key";
  static constexpr const char* DeviceToken = "device-token-of-the-collector";

  Publisher();
  ~Publisher() { Stop(); }
  // Of an application whose assets name this publisher. What it keeps is there for the next one.
  Engine::ApplicationSettings Settings() const;
  // Once the application is made. The device knows its ids at once, so that nobody waits ten seconds for them.
  void Connect() const;
  TestFolder Folder;

  // Each event once, however often its batch has come; what a batch shortens is whole again.
  std::vector<Event> Events(const std::string& name = "") const;
  Engine::ValueMap Registered() const;  // the properties of the last registration
  int32_t BatchCount() const;           // those that came again, too

  // From now on the collector answers so: with another status it takes nothing, with a mishap its answer is lost.
  void SetCollectorAnswer(int32_t status, Mishap mishap = Mishap::None);

  void SetConfiguration(const std::string& json);         // static: {"analytics_config": {…}}
  void SetConfigProperties(const std::string& json);      // dynamic: [{"key": …, "value": …, "configType": …}]
  void SetDataSharingConsent(const std::string& answer);  // "true" or "false"
  void SetMessages(const std::string& json);              // {"messages": […], "placements": […]}
  void SetAdUnits(const std::string& json);               // [{"adUnitId": …, "lineItems": […]}]
  std::string AddAsset(const std::string& name, const std::string& content);  // its address
  // "/config/", "/resolver/", "/consent/", "/messaging/", "/adunits/", "/assets/"
  std::vector<Request> RequestsFor(const std::string& service) const;

 private:
  Page TakeRegistration(const Request& request);
  Page TakeBatch(const Request& request);
  Page Answer(const std::string& packed) const;

  mutable std::mutex _lock;  // over all below: the server has its own threads
  std::vector<Event> _events;
  std::set<std::tuple<std::string, int32_t, std::string>> _known;
  Engine::ValueMap _registered;
  int32_t _batchCount = 0;
  Page _answer;
};
