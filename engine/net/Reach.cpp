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

// True if this network interface is up and has an address beyond the local link.
static bool IsOnline(const ifaddrs& device) {
  constexpr unsigned isUp = IFF_UP | IFF_RUNNING;
  if ((device.ifa_flags & (isUp | IFF_LOOPBACK)) != isUp || !device.ifa_addr) return false;
  if (device.ifa_addr->sa_family == AF_INET) {
    return ntohl(reinterpret_cast<const sockaddr_in*>(device.ifa_addr)->sin_addr.s_addr) >> 16 != 0xA9FE;  // 169.254.…
  }
  return device.ifa_addr->sa_family == AF_INET6 &&
         !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(device.ifa_addr)->sin6_addr);
}

static Reachability FindReachability() {
  if (HasLocalRoute()) return Reachability::LocalNetwork;
  ifaddrs* devices = nullptr;
  if (getifaddrs(&devices) != 0) return Reachability::LocalNetwork;  // unknown: a request will show it
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> end(devices, &freeifaddrs);
  auto found = Reachability::None;
  for (const ifaddrs* device = devices; device; device = device->ifa_next) {
    if (!IsOnline(*device)) continue;
    if (!std::string_view(device->ifa_name).starts_with("ww")) return Reachability::LocalNetwork;
    found = Reachability::Carrier;  // the interface of a modem
  }
  return found;
}

// Writes only changes, so that a value set by a test or a cheat stays until the next change.
static const FrameStep _step(FrameStep::When::Load, [] {
  using Clock = std::chrono::steady_clock;
  static Clock::time_point next;
  if (_isSimulated || (_last && Clock::now() < next)) return;
  next = Clock::now() + std::chrono::seconds(1);
  const Reachability now = FindReachability();
  if (std::exchange(_last, now) != now) Device().Reachability = now;
});

}  // namespace Engine
