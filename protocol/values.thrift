// Requests and responses that contain a single value.
namespace * quib.protocol.values

struct TString {
  1: optional string value
}

struct TInteger {
  1: optional i32 value
}

struct TLong {
  1: optional i64 value
}

struct TBoolean {
  1: optional bool value
}

struct TDouble {
  1: optional double value
}

struct TShort {
  1: optional i16 value
}
