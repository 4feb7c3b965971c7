#pragma once

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/net/WebRequest.h"

namespace Engine {

// One request being sent. Its members are set before the start; from then on, the code that has sent it uses only the
// atomic ones.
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
  int64_t MaxBytes = 0;
  bool FollowsRedirections = true;
  bool ShouldSendOnce = false;
  std::function<void(WebReply reply)> Ended;  // called on the network thread

  std::atomic<int64_t> Downloaded = 0;
  std::atomic<bool> IsAborted = false;
};

inline std::error_code CodeOf(const Error& error) {
  const auto* file = dynamic_cast<const FileError*>(&error);
  return file ? file->Code : std::error_code();
}

// The thread that carries out all transfers, so that they share connections.
struct TransferThread {
  // How long a server may take to acknowledge a request on a reused connection. Requests with ShouldSendOnce use a new
  // connection, without this limit. No probes are sent between requests, so that a phone's radio can sleep.
  static inline std::atomic<int32_t> SilentSeconds = 8;
  static void Start(std::shared_ptr<WebTransfer> transfer);
  static void Wake();     // makes the thread check for aborted transfers
  static void DropAll();  // aborts all transfers and waits for their end
};

}  // namespace Engine
