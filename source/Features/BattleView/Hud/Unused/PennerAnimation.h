#pragma once

#include "engine/core/Type.h"

namespace Quib {

// Easing curves for animations: the value at time t of an animation that starts at b and changes by c within d seconds.
struct PennerAnimation {
  NESTED_ENUM(Equations, Linear, QuadEaseOut, QuadEaseIn, QuadEaseInOut, QuadEaseOutIn, ExpoEaseOut, ExpoEaseIn,
              ExpoEaseInOut, ExpoEaseOutIn, CubicEaseOut, CubicEaseIn, CubicEaseInOut, CubicEaseOutIn, QuartEaseOut,
              QuartEaseIn, QuartEaseInOut, QuartEaseOutIn, QuintEaseOut, QuintEaseIn, QuintEaseInOut, QuintEaseOutIn,
              CircEaseOut, CircEaseIn, CircEaseInOut, CircEaseOutIn, SineEaseOut, SineEaseIn, SineEaseInOut,
              SineEaseOutIn, ElasticEaseOut, ElasticEaseIn, ElasticEaseInOut, ElasticEaseOutIn, BounceEaseOut,
              BounceEaseIn, BounceEaseInOut, BounceEaseOutIn, BackEaseOut, BackEaseIn, BackEaseInOut, BackEaseOutIn)

  using Equation = float(float t, float b, float c, float d);
  static Equation Linear;
  static Equation QuadEaseOut, QuadEaseIn, QuadEaseInOut, QuadEaseOutIn;
  static Equation ExpoEaseOut, ExpoEaseIn, ExpoEaseInOut, ExpoEaseOutIn;
  static Equation CubicEaseOut, CubicEaseIn, CubicEaseInOut, CubicEaseOutIn;
  static Equation QuartEaseOut, QuartEaseIn, QuartEaseInOut, QuartEaseOutIn;
  static Equation QuintEaseOut, QuintEaseIn, QuintEaseInOut, QuintEaseOutIn;
  static Equation CircEaseOut, CircEaseIn, CircEaseInOut, CircEaseOutIn;
  static Equation SineEaseOut, SineEaseIn, SineEaseInOut, SineEaseOutIn;
  static Equation ElasticEaseOut, ElasticEaseIn, ElasticEaseInOut, ElasticEaseOutIn;
  static Equation BounceEaseOut, BounceEaseIn, BounceEaseInOut, BounceEaseOutIn;
  static Equation BackEaseOut, BackEaseIn, BackEaseInOut, BackEaseOutIn;
};

}  // namespace Quib
