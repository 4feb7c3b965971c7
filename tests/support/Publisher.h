#pragma once

#include <map>
#include <mutex>
#include <set>

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/Application.h"
#include "tests/support/TestFolder.h"

// Simulates all services of the publisher in one web server: the event collector, the static and the dynamic
// configuration, consent, messages, ad prices, and a host for assets.
//   Publisher publisher;
//   Kestrix::AddSdk();
//   Engine::Application app(publisher.Settings());
//   publisher.Connect();
//   app.Start();
class Publisher : public LoopbackServer {
 public:
  struct Event {
    std::string Session;
    int32_t Sequence = 0;  // of the batch within the session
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
  // Returns the settings of an application that uses this publisher. Its stored data is available to the next one.
  Engine::ApplicationSettings Settings() const;
  // To be called after the application was created. Also provides the device's ids, so that the start doesn't wait ten
  // seconds for them.
  void Connect() const;
  TestFolder Folder;

  // Returns each event once, even if its batch has arrived several times. Shortened events are restored.
  std::vector<Event> Events(const std::string& name = "") const;
  Engine::ValueMap Registered() const;  // the properties of the last registration
  int32_t BatchCount() const;           // including repeated batches

  // Sets the collector's responses from now on. With an error status it stores nothing; with a fault it stores the
  // batch, but the response is lost.
  void SetCollectorResponse(int32_t status, Fault fault = Fault::None);

  void SetConfiguration(const std::string& json);           // static: {"analytics_config": {…}}
  void SetConfigProperties(const std::string& json);        // dynamic: [{"key": …, "value": …, "configType": …}]
  void SetDataSharingConsent(const std::string& response);  // "true" or "false"
  void SetMessages(const std::string& json);                // {"messages": […], "placements": […]}
  void SetAdUnits(const std::string& json);                 // [{"adUnitId": …, "lineItems": […]}]
  std::string AddAsset(const std::string& name, const std::string& content);  // returns its address
  // "/config/", "/resolver/", "/consent/", "/messaging/", "/adunits/", "/assets/"
  std::vector<Request> RequestsFor(const std::string& service) const;

 private:
  Page TakeRegistration(const Request& request);
  Page TakeBatch(const Request& request);
  Page Respond(const std::string& packed) const;

  mutable std::mutex _lock;  // protects all members below from the server's threads
  std::vector<Event> _events;
  std::set<std::tuple<std::string, int32_t, std::string>> _known;
  Engine::ValueMap _registered;
  int32_t _batchCount = 0;
  Page _answer;
};
