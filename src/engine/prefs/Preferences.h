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

/// Small values by key, kept in memory and in one file. Reading an absent key gives the default. So does a value of
/// another type: that is logged, and the value is kept as "KEY_unreadable" when another one is written over it.
class Preferences {
 public:
  using Value = std::variant<int, float, std::string>;
  using ValueMap = std::map<std::string, Value, std::less<>>;

  /// Reads the file. When it is missing or damaged, the last good copy beside it is read instead; when that is damaged,
  /// too, whatever can still be read of both. Damaged files are kept under another name and logged. Throws when the
  /// system denies access to the file: playing on would replace it. An empty path means memory only.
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

  /// Writes the file whole or not at all; does nothing when nothing has changed. Call it only right after the game has
  /// been saved, so that money and what it bought never part. False when the disk refuses; only the first of several
  /// failures in a row is logged.
  bool Flush();
  /// The same on another thread. In real time it does nothing while the disk is still busy with the last call: the next
  /// one writes everything. A failure shows at the next call.
  void FlushInBackground();
  /// The last attempt to write the file failed.
  bool HasFailed() const { return _hasFailed; }
  /// The file or its copy was broken at the start, and neither was good: something may be missing or wrong.
  bool IsDamaged() const { return _isDamaged; }
  /// Whether the file's checksum vouches for this value, and nobody has changed it since.
  bool IsVouchedFor(std::string_view key) const { return _vouchedFor.contains(key); }
  /// Keeps the file as it is now under another name beside it, unless there is such a copy already. True when it did.
  bool KeepCopyAs(const std::string& ending) const;
  /// Replaces everything in the file by these values; this run goes on with its own, and writes nothing more. The old
  /// file stays as the last copy; when `values` is empty, no copy is left. False when the disk refuses: then all is as
  /// before.
  bool LeaveForNextStart(ValueMap values);
  /// Reads the last copy and asks `isBetter`. If so, its values stay, and the present file is put aside. False when
  /// everything is as before.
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
  mutable std::set<std::string, std::less<>> _misread;  // keys whose value is of another kind than a caller expected
  std::set<std::string, std::less<>> _vouchedFor;       // keys whose values a valid checksum has covered
  std::shared_ptr<Disk> _disk;                          // copies of these preferences share it
  bool _isChanged = false;
  bool _hasMinorChange = false;
  bool _hasFailed = false;
  bool _isDamaged = false;
};

}  // namespace engine
