// Determines whether the device has a network, by its network interfaces alone, without contacting a server.
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

#include <chrono>
#include <memory>

#include "engine/core/Frame.h"
#include "engine/device/Device.h"
#include "engine/net/Network.h"

namespace Engine {

static bool _isSimulated = true;
static std::optional<Reachability> _last;  // empty before the first check
static const ApplicationPart _part(
    ApplicationPart::Phase::Network,
    [](const ApplicationSettings& settings) {
      _isSimulated = settings.IsHeadless;
      _last.reset();
    },
    nullptr);

// True if the interface is up and has an address beyond the local link.
static bool IsLineOut(const ifaddrs& line) {
  constexpr unsigned isUp = IFF_UP | IFF_RUNNING;
  if ((line.ifa_flags & (isUp | IFF_LOOPBACK)) != isUp || !line.ifa_addr) return false;
  if (line.ifa_addr->sa_family == AF_INET) {
    return ntohl(reinterpret_cast<const sockaddr_in*>(line.ifa_addr)->sin_addr.s_addr) >> 16 != 0xA9FE;  // 169.254.…
  }
  return line.ifa_addr->sa_family == AF_INET6 &&
         !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(line.ifa_addr)->sin6_addr);
}

static Reachability Look() {
  if (HasLocalRoute()) return Reachability::LocalNetwork;
  ifaddrs* lines = nullptr;
  if (getifaddrs(&lines) != 0) return Reachability::LocalNetwork;  // unknown: a request will show it
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> end(lines, &freeifaddrs);
  auto found = Reachability::None;
  for (const ifaddrs* line = lines; line; line = line->ifa_next) {
    if (!IsLineOut(*line)) continue;
    if (!std::string_view(line->ifa_name).starts_with("ww")) return Reachability::LocalNetwork;
    found = Reachability::Carrier;  // the interface of a modem
  }
  return found;
}

// Writes only changes, so that a value set by a test or a cheat stays until then.
static const FrameStep _step(FrameStep::When::Load, [] {
  using Clock = std::chrono::steady_clock;
  static Clock::time_point next;
  if (_isSimulated || (_last && Clock::now() < next)) return;
  next = Clock::now() + std::chrono::seconds(1);
  const Reachability now = Look();
  if (std::exchange(_last, now) != now) Device().Reachability = now;
});

}  // namespace Engine
