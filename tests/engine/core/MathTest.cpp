#include "engine/core/Math.h"

#include <gtest/gtest.h>

#include "engine/core/Json.h"

using namespace Engine;

static void ExpectNear(Vector3 got, Vector3 wanted, float maximum = 1e-4f) {
  EXPECT_LT((got - wanted).Length(), maximum) << got.X << ", " << got.Y << ", " << got.Z;
}

TEST(Math, RotationsTurnAroundZThenXThenY) {
  ExpectNear(Quaternion::FromAngles({0, 90, 0}) * Vector3{0, 0, 1}, {1, 0, 0});
  ExpectNear(Quaternion::FromAngles({90, 0, 0}) * Vector3{0, 0, 1}, {0, -1, 0});
  // The up vector is rotated to the left about z, isn't changed about x, and points away from the viewer after the
  // rotation about y.
  ExpectNear(Quaternion::FromAngles({90, 90, 90}) * Vector3{0, 1, 0}, {0, 0, 1});
}

TEST(Math, AnglesConvertToTheSameRotationAndBack) {
  for (Vector3 angles : {Vector3{0, 0, 0}, {10, 20, 30}, {300, 200, 100}, {0, 359, 0}, {45, 0, 180}}) {
    ExpectNear(Quaternion::FromAngles(angles).Angles(), angles, 2e-3f);
  }
  for (Vector3 angles : {Vector3{90, 30, 10}, {270, 50, 20}, {120, 10, 10}, {-720, -1, 400}}) {
    Quaternion turn = Quaternion::FromAngles(angles);
    Vector3 back = turn.Angles();
    for (float part : {back.X, back.Y, back.Z}) EXPECT_TRUE(part >= 0 && part < 360) << part;
    for (Vector3 axis : {Vector3{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}) {
      ExpectNear(Quaternion::FromAngles(back) * axis, turn * axis, 2e-3f);
    }
  }
}

TEST(Math, ARotationFromADirectionFacesThatWay) {
  for (Vector3 way : {Vector3{0, 0, 1}, {0, 0, -3}, {1, 2, 3}, {-1, 0, 0}, {0, 5, 0}, {0, -1, 0}}) {
    ExpectNear(Quaternion::FromDirection(way) * Vector3{0, 0, 1}, way.Normalized());
  }
  EXPECT_EQ(Quaternion::FromDirection({}), Quaternion());
  ExpectNear(Quaternion::FromDirection({0, 0, -1}) * Vector3{0, 1, 0}, {0, 1, 0});
}

TEST(Math, AnInverseMatrixUndoesThePlacement) {
  Matrix4 placed = Matrix4::Placed({1, 2, 3}, Quaternion::FromAngles({10, 20, 30}), {2, -3, 0.5f});
  ExpectNear(placed.Inverse().Point(placed.Point({4, 5, 6})), {4, 5, 6});
  EXPECT_EQ(Matrix4::Placed({1, 2, 3}, {}, {1, 0, 1}).Inverse().Point({7, 7, 7}), Vector3());
}

TEST(Math, ARayHitsAPlaneOnlyInFront) {
  Plane floor = Plane::Through({0, 1, 0}, {0, 1, 1}, {1, 1, 0});
  EXPECT_FLOAT_EQ(floor.Hit({{3, 5, 3}, {0, -2, 0}}).value(), 2);
  EXPECT_FALSE(floor.Hit({{3, 5, 3}, {0, 1, 0}}));
  EXPECT_FALSE(floor.Hit({{3, 5, 3}, {1, 0, 0}}));
}

TEST(Math, MovementStopsOnTheTarget) {
  EXPECT_EQ(MoveTowards(Vector3{0, 0, 0}, {3, 4, 0}, 6), (Vector3{3, 4, 0}));
  ExpectNear(MoveTowards(Vector3{0, 0, 0}, {3, 4, 0}, -5), {-3, -4, 0});
  EXPECT_EQ(Lerp(0.1f, 0.7f, 2), 0.7f);
  EXPECT_FLOAT_EQ(LerpUnclamped(1.0f, 2.0f, 2), 3);

  float at = 0, speed = 0, furthest = 0;
  for (int i = 0; i < 200; ++i) furthest = std::max(furthest, at = SmoothDamp(at, 10, speed, 0.3f, 0.02f));
  EXPECT_NEAR(at, 10, 1e-3);
  EXPECT_LE(furthest, 10);
  speed = 5;
  EXPECT_EQ(SmoothDamp(1.0f, 2, speed, 0.3f, 0), 1);  // a frame while paused
  EXPECT_EQ(speed, 5);
}

TEST(Math, HalvesAreRoundedToEvenWithinTheRange) {
  EXPECT_EQ(RoundEven(0.5), 0);
  EXPECT_EQ(RoundEven(1.5), 2);
  EXPECT_EQ(RoundEven(-2.5), -2);
  EXPECT_EQ(RoundEven(1e20), INT32_MAX);
  EXPECT_EQ(RoundEven(NAN), 0);
}

TEST(Math, NameIdIsTheCrcOfTheName) {
  EXPECT_EQ(NameId("123456789").Hash, int32_t(0xCBF43926));
  EXPECT_EQ(NameId(""), 0);
}

TEST(Math, VectorsAndColorsAreReadFromListsAndTexts) {
  EXPECT_EQ(FromAny<Vector3>(Json::Parse("[1, 2.5, \"3\"]")), (Vector3{1, 2.5f, 3}));
  EXPECT_EQ(FromAny<Color>("#FF000000"), (Color{1, 0, 0, 0}));
  EXPECT_EQ(FromAny<Color>(Json::Parse("[0, 0.5, 1]")), (Color{0, 0.5f, 1, 1}));
  EXPECT_EQ(FromAny<Quaternion>(Json::Parse("[0, 90, 0]")), Quaternion::FromAngles({0, 90, 0}));
  EXPECT_EQ(Json::Write(Rect{1, 2, 3, 4.5f}), "[1,2,3,4.5]");
  EXPECT_THROW(FromAny<Vector2>(Json::Parse("[1]")), InvalidCastError);
  EXPECT_THROW(FromAny<Color>("#12"), InvalidCastError);
}
