#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// How full the vault is that the characters on their mission fill. All times are the server's, in milliseconds. Without
// a mission the vault is empty.
struct IdleMissionVaultController {
  static int64_t Now();

  static bool CanCollect(int64_t serverTime = Now());
  static int32_t GetVaultState(int64_t serverTime = Now());  // 0 nothing to collect, 1 to 3 the thirds, 4 full
  static std::string GetVaultIconState();                    // "empty", "25per", "50per", "75per", "full"
  static double GetVaultPercentage(int64_t serverTime);      // 1: full; it grows beyond 1
  // The time until the vault is full; below 0: it has been full for so long.
  static int64_t GetVaultRemainingTime(int64_t serverTime = Now());
  static bool IsAboveVaultThreshold(int64_t serverTime = Now());  // full enough to draw attention to it
};

}  // namespace Quib
