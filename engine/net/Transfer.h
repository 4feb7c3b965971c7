#pragma once

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/net/WebRequest.h"

namespace Engine {

// One request on its way. What it carries stands fixed when it sets out; the reply is touched only by whoever carries
// it, until Ended is called.
struct WebTransfer {
  explicit WebTransfer(std::string method, std::string url, std::string file = "", HeaderMap headers = {},
                       Bytes body = {}, int32_t timeoutSeconds = 0)
      : Method(std::move(method)),
        Url(std::move(url)),
        File(std::move(file)),
        Headers(std::move(headers)),
        Body(std::move(body)),
        TimeoutSeconds(timeoutSeconds) {}
  std::string Method, Url, File;
  HeaderMap Headers;
  Bytes Body;
  int32_t TimeoutSeconds;
  float StallSeconds = 0;
  int64_t MostBytes = 0;
  bool FollowsRedirections = true;
  bool SendsOnce = false;
  std::function<void(WebReply reply)> Ended;  // on the thread that carries it

  std::atomic<int64_t> Downloaded = 0;
  std::atomic<bool> IsAborted = false;
};

inline std::error_code CodeOf(const Error& error) {
  const auto* file = dynamic_cast<const FileError*>(&error);
  return file ? file->Code : std::error_code();
}

// The one thread that carries all transfers, so that they share their connections.
struct Carrier {
  // For so long a server's machine may not confirm that it has got a call, on a connection that has served one before.
  // What pays has a new connection, without this limit. Between calls nobody asks it anything: a phone's radio sleeps.
  static inline std::atomic<int32_t> SilentSeconds = 8;
  static void Carry(std::shared_ptr<WebTransfer> transfer);
  static void Wake();     // to look for aborted ones
  static void DropAll();  // aborts them and waits until they have ended
};

}  // namespace Engine
