#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/core/Type.h"

namespace Engine {

// main thread
ENUM(WebResult, InProgress, Success, ConnectionError, ProtocolError,
     DataError);  // ProtocolError: status 400 and more; a time-out is a ConnectionError
struct Address {
  std::string Scheme, Host, Path, Query;
  int32_t Port = 0;
  static std::optional<Address> Parse(std::string_view url);
  std::string Text() const;
};  // absolute ones only
struct WebReply {
  WebResult Result = WebResult::Success;
  int64_t Status = 200;
  Bytes Body;
  std::string Error;
  std::map<std::string, std::string> Headers;
  std::string Text() const;
};
struct WebRequest : Object {
  explicit WebRequest(
      std::string method = "GET",
      std::string url = "");  // a plain path inside ShippedFolder is read as a file; missing: no bytes, ConnectionError
  ~WebRequest();              // aborts; then no report
  std::string Method, Url;
  std::map<std::string, std::string> Headers;  // letter case of names is ignored
  Bytes Body;                                  // sent as it is
  int32_t TimeoutSeconds = 0;                  // 0: none
  std::string File;  // set: the body goes there (finished or not at all) instead of into the reply
  Operation<WebReply> Send();
  void Abort();                   // twice does no harm
  const WebReply& Reply() const;  // InProgress until the operation has reported
  int64_t DownloadedBytes() const;
  static Bytes Fetch(const std::string& url);  // blocks; worker threads only; Error on failure
  static void Route(
      const std::string& from,
      const std::string&
          to);  // test: addresses that begin with `from` go to `to`, over the real network, headless too; WebSocket as well
  static void SetServer(
      Callback<WebReply(const WebRequest&)>
          server);  // answers in place of the network, one frame later; headless without one: ConnectionError
};

}  // namespace Engine
