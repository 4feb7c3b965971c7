#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "source/Battle/Common/CustomFloat.h"

namespace Quib::Battle {

// The functions by which the rules break ties and round. Of two equal numbers, Min returns the second and Max the
// first, while CustomFloat's own functions return the first. This matters because equal numbers may be stored with
// different digits.
struct BattleMath {
  static constexpr int32_t Clamp(int32_t value, int32_t min, int32_t max) { return Min(Max(value, min), max); }
  static constexpr CustomFloat Clamp(CustomFloat value, CustomFloat min, CustomFloat max) {
    return value < min ? min : value > max ? max : value;
  }
  static constexpr int32_t Min(int32_t a, int32_t b) { return a < b ? a : b; }
  static constexpr int32_t Max(int32_t a, int32_t b) { return a < b ? b : a; }
  static constexpr CustomFloat Min(CustomFloat a, CustomFloat b) { return a < b ? a : b; }
  static constexpr CustomFloat Max(CustomFloat a, CustomFloat b) { return a < b ? b : a; }
  static constexpr int32_t Abs(int32_t value) { return value < 0 ? int32_t(0u - uint32_t(value)) : value; }
  static constexpr int32_t Sign(int64_t value) { return (value > 0) - (value < 0); }

  // Rounds to the nearest whole number, ties to even. Adding 0.5 is inexact: 0.49999999999999994 gives 1.
  static double Round(double value) {
    double whole = std::trunc(value);
    double fraction = value - whole;
    double away = value < 0 ? -1 : 1;
    if (fraction == 0.5 * away) return std::fmod(whole, 2) != 0 ? whole + away : whole;
    return value < 0 ? std::ceil(value - 0.5) : std::floor(value + 0.5);
  }
  static int32_t RoundToInt(double value) { return int32_t(std::clamp(Round(value), -2147483648.0, 2147483647.0)); }
  static int32_t CeilToInt(float value) { return int32_t(std::ceil(value)); }
};

}  // namespace Quib::Battle
