#include "source/Features/BattleView/Hud/Unused/PennerAnimation.h"

#include <cmath>

namespace Quib {

// ---- The curves: the progress of a change, 0 to 1, after the fraction u of its time

using Curve = float(float u);

static constexpr float _halfPi = 1.5707964f, _twoPi = 6.2831855f;

template <int32_t power>
static float PowerIn(float u) {
  float result = u;
  for (int32_t i = 1; i < power; ++i) result *= u;
  return result;
}
template <Curve in>
static float Mirrored(float u) {
  return 1 - in(1 - u);
}
static float ExpoIn(float u) { return u == 0 ? 0 : std::exp2(10 * (u - 1)); }
static float CircIn(float u) { return 1 - std::sqrt(1 - u * u); }
static float SineIn(float u) { return 1 - std::cos(u * _halfPi); }
static float SineOut(float u) { return std::sin(u * _halfPi); }

template <int32_t percent>  // the duration of a swing
static float ElasticIn(float u) {
  constexpr float period = percent / 100.f;
  return u == 1 ? 1 : -std::exp2(10 * (u - 1)) * std::sin((u - 1 - period / 4) * _twoPi / period);
}
template <int32_t percent>
static float ElasticOut(float u) {
  return u == 1 ? 1 : Mirrored<ElasticIn<percent>>(u);  // the swings end where they are worth nothing
}

static float BounceOut(float u) {
  const auto arc = [u](float middle, float height) { return 7.5625f * PowerIn<2>(u - middle / 2.75f) + height; };
  if (u < 1 / 2.75f) return arc(0, 0);
  if (u < 2 / 2.75f) return arc(1.5f, 0.75f);
  if (u < 2.5f / 2.75f) return arc(2.25f, 0.9375f);
  return arc(2.625f, 0.984375f);
}

static float BackIn(float u) { return u * u * (2.70158f * u - 1.70158f); }
static float FarBackIn(float u) { return u * u * (3.5949094f * u - 2.5949094f); }

// ---- The equations

static float Eased(Curve curve, float t, float b, float c, float d) { return b + c * curve(d > 0 ? t / d : 1); }

template <Curve first, Curve second>
static float Halves(float u) {
  return u < 0.5f ? first(2 * u) / 2 : 0.5f + second(2 * u - 1) / 2;
}

// in, out: of the whole change; first, second: of the halves of EaseInOut.
#define EASINGS(Family, in, out, first, second)                                                                 \
  float PennerAnimation::Family##EaseIn(float t, float b, float c, float d) { return Eased(in, t, b, c, d); }   \
  float PennerAnimation::Family##EaseOut(float t, float b, float c, float d) { return Eased(out, t, b, c, d); } \
  float PennerAnimation::Family##EaseInOut(float t, float b, float c, float d) {                                \
    return Eased(Halves<first, second>, t, b, c, d);                                                            \
  }                                                                                                             \
  float PennerAnimation::Family##EaseOutIn(float t, float b, float c, float d) {                                \
    return Eased(Halves<out, in>, t, b, c, d);                                                                  \
  }
#define MIRRORED_EASINGS(Family, in) EASINGS(Family, in, Mirrored<in>, in, Mirrored<in>)

float PennerAnimation::Linear(float t, float b, float c, float d) { return Eased(PowerIn<1>, t, b, c, d); }
MIRRORED_EASINGS(Quad, PowerIn<2>)
MIRRORED_EASINGS(Cubic, PowerIn<3>)
MIRRORED_EASINGS(Quart, PowerIn<4>)
MIRRORED_EASINGS(Quint, PowerIn<5>)
MIRRORED_EASINGS(Expo, ExpoIn)
MIRRORED_EASINGS(Circ, CircIn)
EASINGS(Sine, SineIn, SineOut, SineOut, SineIn)  // slow in the middle, unlike the others
EASINGS(Elastic, ElasticIn<30>, ElasticOut<30>, ElasticIn<45>, ElasticOut<45>)
EASINGS(Bounce, Mirrored<BounceOut>, BounceOut, Mirrored<BounceOut>, BounceOut)
EASINGS(Back, BackIn, Mirrored<BackIn>, FarBackIn, Mirrored<FarBackIn>)

}  // namespace Quib
