#include "source/Common/Downloads/EncryptedFileIO.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "source/Common/Downloads/Rijndael256.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Engine::Bytes;

template <class F>
Bytes Make(size_t count, F byteAt) {
  Bytes bytes;
  for (size_t i = 0; i < count; ++i) bytes.push_back(uint8_t(byteAt(i)));
  return bytes;
}
Bytes FromHex(const std::string& text) {
  return Make(text.size() / 2, [&](size_t i) { return std::stoi(text.substr(2 * i, 2), nullptr, 16); });
}

TEST(Rijndael256Test, TheCipherMatchesLibmcrypt) {  // its expected values come from there: "rijndael-256", "cbc"
  struct {
    Bytes Key, InitialisationVector, Plain;
    const char* Encrypted;
  } cases[] = {
      {Make(32, [](size_t i) { return i; }), Bytes(32), Make(64, [](size_t i) { return 0x11 * (i % 16); }),
       "86632a22a5f7f50f4f254acd6ea413dc1dbffa33cf7f0aa7f1a0c605464ab0bd"
       "95d54f6661a1a6a6c3837219448a195ac0f8ce7adb6970c0194761abdc2c57a5"},
      {Make(32, [](size_t i) { return 255 - 7 * i; }), Make(32, [](size_t i) { return 13 * i + 5; }),
       Make(64, [](size_t i) { return i * i + 3; }),
       "0581b5b1a79b2bc37d5ec16e87a38684f37eb505a32f0a62cad2e1cdf241fede"
       "60e2fdf14cb062b51b4faabd91063a43dfd7a061584334654497ed967d425ab3"},
  };
  for (const auto& one : cases) {
    Rijndael256 cipher(one.Key);
    Bytes encrypted = cipher.Encrypt(one.Plain, one.InitialisationVector);
    ASSERT_EQ(encrypted.size(), 96u);  // the text and a whole block of padding
    EXPECT_EQ(Engine::Hex({encrypted.begin(), encrypted.begin() + 64}), one.Encrypted);
    EXPECT_EQ(cipher.Decrypt(encrypted, one.InitialisationVector), one.Plain);
  }
}

TEST(EncryptedFileIOTest, FilesFromOtherWritersCanBeRead) {  // written with libmcrypt and Python's pbkdf2_hmac
  TestFolder folder;
  std::string file = folder.Path + "/picture";
  Engine::Files::Write(file, FromHex("010c17222d38434e59646f7a85909ba6b1bcc7d2dde8f3fe09141f2a35404b56"
                                     "021f3c597693b0cdea0724415e7b98b5d2ef0c294663809dbad7f4112e4b6885"
                                     "f9b31e2199343b71598416db77f284554f96db279705e7683403997c03660b19"
                                     "37a28304b5407bcb7064516deeb365c325905daa7fae0ec87f53ffd5a75168aa"));
  Bytes read = EncryptedFileIO::ReadAllBytes(file, "zwölf small grey geese");
  EXPECT_EQ(std::string(read.begin(), read.end()), "A picture of thirty-three letters");
}

TEST(EncryptedFileIOTest, EachWriteEncryptsDifferentlyAndDamagedFilesAreRejected) {
  TestFolder folder;
  std::string file = folder.Path + "/picture";
  for (auto [size, fileSize] : {std::pair(0, 96), {31, 96}, {32, 128}, {5000, 64 + 5024}}) {
    Bytes plain = Make(size_t(size), [](size_t i) { return i * 7; });
    EncryptedFileIO::Save(file, plain, "phrase");
    Bytes first = Engine::Files::ReadBytes(file);
    EncryptedFileIO::WriteAllBytes(file, "phrase", plain);
    EXPECT_EQ(first.size(), size_t(fileSize));
    EXPECT_NE(Engine::Files::ReadBytes(file), first);
    EXPECT_EQ(EncryptedFileIO::ReadAllBytes(file, "phrase"), plain);
  }
  Bytes whole = FromHex(
      "010c17222d38434e59646f7a85909ba6b1bcc7d2dde8f3fe09141f2a35404b56"
      "021f3c597693b0cdea0724415e7b98b5d2ef0c294663809dbad7f4112e4b6885"
      "f9b31e2199343b71598416db77f284554f96db279705e7683403997c03660b19");
  for (size_t size : {64u, 95u, 96u}) {
    Engine::Files::Write(file, Bytes(whole.begin(), whole.begin() + std::ptrdiff_t(size)));
    EXPECT_THROW(EncryptedFileIO::ReadAllBytes(file, "phrase"), Engine::SerializationError) << size;
  }
  Engine::Files::Write(file, Bytes(63));
  EXPECT_THROW(EncryptedFileIO::ReadAllBytes(file, "phrase"), EncryptedFileException);
  EXPECT_THROW(EncryptedFileIO::ReadAllBytes(folder.Path + "/none", "phrase"), Engine::FileError);
}

TEST(EncryptedFileIOTest, FilesAreLoadedInTheBackground) {
  TestFolder folder;
  Engine::Application app({.Data = folder.Path});
  app.Start();
  EncryptedFileIO::Save(folder.Path + "/picture", {1, 2, 3}, "phrase");
  FileLoadOperation load = EncryptedFileIO::Load(folder.Path + "/picture", "phrase");
  FileLoadOperation failed = EncryptedFileIO::Load(folder.Path + "/none", "phrase");
  ASSERT_TRUE(app.FramesUntil([&] { return load.IsDone() && failed.IsDone(); }));
  EXPECT_EQ(load.Result(), Bytes({1, 2, 3}));
  EXPECT_EQ(failed.Result(), Bytes());
}

}  // namespace
}  // namespace Quib
