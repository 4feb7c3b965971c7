#pragma once

#include <map>

#include "engine/core/Any.h"

namespace Quib {

namespace Client {
struct TListPlayerVariablesResponse;
}

// Switches that the server can set for each player. The game never requests them when it starts, so they keep these
// defaults.
class SegmentationService : public Engine::Object {
 public:
  void Initialize();                       // requests them from the server
  bool Ready() const { return _isReady; }  // the server has responded, or the request has failed

  Engine::Any Get(const std::string& variableName) const;   // none if there is no such variable
  float GetAsFloat(const std::string& variableName) const;  // 0 if it isn't a number
  bool GetAsBool(const std::string& variableName) const;    // a text is true when it reads "true", in any letter case
  void ApplyVariables(const std::map<std::string, std::string>& variables);  // the server's; unknown ones are dropped

 private:
  void HandleVariables(const std::shared_ptr<const Client::TListPlayerVariablesResponse>& response);
  void HandleFailure() { _isReady = true; }

  bool _isReady = false;
  Engine::OrderedMap<std::string, Engine::Any> _variables{
      {"CLIENT_OPTIMUM_SERVER_RESPONSE_SECONDS", 2.0},   {"CLIENT_ENABLE_DISCLOSE_SIZE", true},
      {"CLIENT_ENABLE_DISCLOSE_SIZE_ANDROID", false},    {"CLIENT_ENABLE_DISCLOSE_SIZE_WIFI", false},
      {"CLIENT_ENABLE_DISCLOSE_SIZE_RECURRENCE", false}, {"CLIENT_ENABLE_REQUEST_QUEUE", true},
      {"ENABLE_LOCAL_NOTIFICATION_ANDROID", true},
  };
};

}  // namespace Quib
