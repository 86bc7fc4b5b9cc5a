#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

/// Small values by key, kept in memory and in one file. Reading an absent key gives the default. So does one of another
/// kind: that is logged, and the value is kept as "KEY_unreadable" when another one is written over it.
class Preferences {
 public:
  using Value = std::variant<int, float, std::string>;
  using ValueMap = std::map<std::string, Value, std::less<>>;

  /// Reads the file, or the last good copy beside it when a letter of it is wrong (the broken one is kept and logged);
  /// when both are broken, all the lines that can be read, and of others what stands before the break. Throws when
  /// there is a file that the system doesn't let us read: playing on would replace it. An empty path means memory only.
  explicit Preferences(std::filesystem::path file);

  int GetInt(std::string_view key, int otherwise = 0) const;
  float GetFloat(std::string_view key, float otherwise = 0) const;
  std::string GetText(std::string_view key, std::string otherwise = {}) const;
  bool Has(std::string_view key) const;
  const ValueMap& Values() const { return _values; }

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string value);
  void Set(std::string_view key, Value value);
  /// A change that is no reason to write by itself: it waits for another one, or for `Flush`.
  void SetMinorText(std::string_view key, std::string value);
  void Delete(std::string_view key);
  void DeleteAll();

  /// Writes the file whole or not at all. Only right after the game has been saved, so that money and what it bought
  /// never part. Nothing to write, nothing done. False, with a log line, when the disk refuses.
  bool Flush();
  /// The same beside the main loop. While the disk is still busy with the last time a player doesn't wait: the next
  /// call has all of it. A refusal shows at the next call.
  void FlushInBackground();
  /// The disk refused the last time.
  bool HasFailed() const { return _hasFailed; }
  /// The file or its copy was broken at the start, and neither was good: something may be missing or wrong.
  bool IsDamaged() const { return _isDamaged; }
  /// The value stands as it was written, by the file's checksum, and nobody has changed it since.
  bool IsVouchedFor(std::string_view key) const { return _vouchedFor.contains(key); }
  /// Keeps the file as it is now under another name beside it, unless there is such a copy already. True when it did.
  bool KeepCopyAs(const std::string& ending) const;
  /// The file gets these values in place of everything; this run goes on with its own, and writes nothing more. The
  /// file as it was stays as the last copy, unless there is nothing to begin with. False, and all as before, when the
  /// disk refuses.
  bool LeaveForNextStart(ValueMap values);
  /// Returns to what was written before the last time if that is better, asked once it is read; the file as it is now
  /// is kept aside. False when everything stays.
  bool UseLastCopy(const std::function<bool()>& isBetter);

  /// The same for the same content, whatever the order of writing.
  std::uint64_t Checksum() const;

 private:
  class Disk;

  template <class T>
  T Get(std::string_view key, T otherwise) const;
  bool Read(const std::filesystem::path& file);
  void ReadWhatIsLeft(const std::filesystem::path& file);
  void ReadLines(const std::string& text);
  void StartWriting();
  void TakeResult();

  std::filesystem::path _file;
  ValueMap _values;
  mutable std::set<std::string, std::less<>> _misread;  // are of another kind than somebody expected
  std::set<std::string, std::less<>> _vouchedFor;       // by the checksum
  std::shared_ptr<Disk> _disk;                          // copies of these preferences share it
  bool _isChanged = false;
  bool _hasMinorChange = false;
  bool _hasFailed = false;
  bool _isDamaged = false;
};

}  // namespace engine
