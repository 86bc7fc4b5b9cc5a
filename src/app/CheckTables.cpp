/*
 * Compares the tables in the content folder with each other and with the names that the game's
 * code knows, and turns each contradiction into a line of text that names the file to look at.
 * `CheckTables` creates a `Tables`, whose `Check` runs one check after another; they share nothing
 * but the list of problems, which `Complain` fills. Their order therefore decides only the order
 * of the report. Some checks ask the tables that the game has already loaded, others read the JSON
 * files again and walk through them with `ForEachText` or `IdsIn`.
 */
#include "app/CheckTables.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/FloorZoneType.h"
#include "economy/Rewards.h"
#include "economy/balance/HotelBalance.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/Document.h"
#include "engine/data/Records.h"
#include "engine/text/Fonts.h"
#include "hotel/Conditions.h"
#include "hotel/player/ItemToCarry.h"
#include "hotel/rooms/StorageShelf.h"
#include "kit/Kit.h"

namespace game {

namespace {

namespace fs = std::filesystem;
using engine::Json;
using engine::ToName;

const fs::path& Content() { return engine::App::Get().assets.Folder(); }

/// Calls `look(text)` for each text in a document, also for the names of its fields.
template <class Look>
void ForEachText(const Json& json, const Look& look) {
  if (json.is_string()) look(json.get<std::string>());
  if (!json.is_structured()) return;
  for (const auto& [name, value] : json.items()) {
    // For a list, `items()` gives the positions as names, so names are passed on just for objects.
    if (json.is_object()) look(name);
    ForEachText(value, look);
  }
}

/// The ids of all rows in a document.
std::set<std::string> IdsIn(const Json& json) {
  std::set<std::string> ids;
  // `dump` keeps the kind of the value: the number 7 becomes 7, but the text "7" keeps its quotes,
  // so the two don't count as the same id. Ids must be written alike in files that are compared.
  if (json.is_object() && json.contains("id")) ids.insert(json["id"].dump());
  if (json.is_structured()) {
    // Also goes into rows that have an id themselves, so ids nested inside them are in the result
    // too.
    for (const Json& value : json) ids.merge(IdsIn(value));
  }
  return ids;
}

class Tables {
 public:
  std::vector<std::string> Check() {
    CheckProducts();
    CheckHotels();
    CheckLinesOfHotels();
    CheckConditions();
    CheckMoneyGifts();
    CheckGoods();
    CheckGoodsInPrices();
    CheckRemote();
    CheckIds();
    CheckQuests();
    CheckGifts();
    CheckLetters();
    // Moves the list out, so an object is good for one call of `Check`.
    return std::move(_problems);
  }

 private:
  // The text is a `fmt::format_string`, so placeholders that don't fit the values are found at
  // compile time where the compiler supports that.
  template <class... Values>
  void Complain(fmt::format_string<Values...> text, Values&&... values) {
    _problems.push_back(fmt::format(text, std::forward<Values>(values)...));
  }

  void CheckProducts() {
    for (const Product& product : The<Purchases>().products) {
      // A price of 0 counts as no price.
      const auto* sold = kit::Kit::Get().store.Find(product.id);
      if (!sold || sold->price <= 0) Complain("config/Store.json: \"{}\" has no price", product.id);
    }
  }

  void CheckHotels() {
    const HotelsData& table = The<HotelsData>();
    // Goes from the folders to the table: each entry in "hotels" must bear the name of a `HotelId`
    // and have a row in the table. The test of `id` comes first because `*id` needs a value.
    for (const auto& folder : fs::directory_iterator(Content() / "hotels")) {
      const std::string name = folder.path().filename();
      const auto id = engine::FromName<HotelId>(name);
      if (!id || !table.GetHotelInfo(*id)) Complain("config/HotelsData.json doesn't know the hotel \"{}\"", name);
    }
    for (const auto& [id, condition] : table.elevatorsConditions) {
      // Other kinds of conditions give null here and pass.
      const auto* level = dynamic_cast<const HotelLevelReachedCondition*>(condition.get());
      const auto levels = static_cast<int>(ReadHotelBalance(id).levels.size());
      // The last level is still allowed: in a hotel with 10 levels, an elevator that opens at 10
      // passes and one that opens at 11 is reported.
      if (level && level->level > levels) {
        Complain("config/HotelsData.json: {} has no level {}, at which its elevator opens", ToName(id), level->level);
      }
    }
    for (const HotelId id : table.hotelsSequence) {
      const bool sellsElevator = FindObject(id, "Elevator").has_value();
      // The two facts must agree: a hotel sells an elevator exactly if another one follows it. So
      // the last hotel passes if it has none.
      if (sellsElevator == (table.GetSubsequentHotel(id) != HotelId::None)) continue;
      Complain("{}: it has an elevator for sale, but no hotel follows, or the other way round", ToName(id));
    }
  }

  /// Whoever adds a hotel easily forgets its entry in one of these files.
  void CheckLinesOfHotels() {
    for (const char* file : {"config/BattlePassConfig.json", "config/GrandOpening.json", "config/IngameOfferData.json",
                             "config/LiveEvents.json", "config/RoomUpgradeData.json", "remote/battlePassBalance.json",
                             "scenes/Builder.json"}) {
      // Collects whole texts, names of fields as well as values. A hotel counts as entered
      // wherever its exact name stands in the file, but not if the name is merely part of a longer
      // text.
      std::set<std::string> named;
      ForEachText(*engine::Document::Read(Content() / file).json, [&](const std::string& text) { named.insert(text); });
      for (const HotelId hotel : HotelsInOrder()) {
        if (!named.contains(std::string(ToName(hotel)))) Complain("{} has no entry for {}", file, ToName(hotel));
      }
    }
  }

  /// A level that the list lacks takes `instantOfferGlobalScaler`, which pays about three times as much.
  void CheckMoneyGifts() {
    for (const HotelId hotel : HotelsInOrder()) {
      const std::size_t lastLevel = ReadHotelBalance(hotel).levels.size();
      for (const auto& ofPrestige : The<IngameOfferData>().FindHotel(hotel)->moneyRwScalers) {
        // Level numbers serve as positions and start at 0, so a hotel with 10 levels needs at
        // least 11 numbers: with 10, the last position is 9.
        if (ofPrestige.scalers.size() > lastLevel) continue;
        Complain("config/IngameOfferData.json: moneyRwScalers has no number for the last level of {}", ToName(hotel));
        // One complaint for each hotel is enough, however many of its lists are too short.
        break;
      }
    }
  }

  /// The object's number of levels; none if the hotel doesn't have it.
  static std::optional<int> FindObject(HotelId hotel, const std::string& id) {
    const HotelBalance balance = ReadHotelBalance(hotel);
    const auto object = std::ranges::find(balance.objects, id, &HotelBalance::Object::id);
    return object == balance.objects.end() ? std::nullopt : std::optional(static_cast<int>(object->from.size()));
  }

  // Knows two kinds of conditions; others, and null, pass without a complaint. A level passes up
  // to and including the last one: for an object with 3 levels, 3 is fine and 4 is reported. An
  // object that the hotel lacks gives the same complaint as a level that is too high.
  void CheckCondition(const std::string& where, const ConditionInfo* condition) {
    if (const auto* object = dynamic_cast<const UpgradeLevelReachedConditionInfo*>(condition)) {
      const auto levels = FindObject(object->hotel, object->id);
      if (levels && object->level <= *levels) return;
      Complain("{}: {} has no {} with a level {}", where, ToName(object->hotel), object->id, object->level);
    } else if (const auto* hotel = dynamic_cast<const HotelLevelReachedConditionInfo*>(condition)) {
      if (hotel->level <= std::ssize(ReadHotelBalance(hotel->hotel).levels)) return;
      Complain("{}: {} has no level {}", where, ToName(hotel->hotel), hotel->level);
    }
  }

  /// The game finds prefabs and pictures by the name of the goods, so nothing else tells when they are missing.
  void CheckGoods() {
    engine::Assets& assets = engine::App::Get().assets;
    // Runs over the names of the enum itself, so goods added there are checked without a change
    // here.
    for (const auto& [name, value] : TableOf(TransferableItemType()).Entries()) {
      const auto type = static_cast<TransferableItemType>(value);
      if (type == TransferableItemType::None) continue;
      const std::string key = StorageShelf::ItemPath(type);
      // Looks for the file first, so that a missing prefab becomes a complaint and `ReadPrefab`
      // isn't called for it.
      const bool isCarried = assets.FindFile("prefabs", key) && assets.ReadPrefab(key)->Root().Get<ItemToCarry>();
      if (!isCarried) Complain("prefabs/{}.json is missing or lacks \"ItemToCarry\": nobody can carry {}", key, name);
      const bool hasPictures = The<ItemsTransferData>().GetItemInfo(type) != nullptr;
      if (!hasPictures) Complain("config/ItemsTransferData.json has no entry for {}", name);
      const auto zone = engine::FromName<FloorZoneType>(name);  // the price tag of a machine that sells them
      // Goods without a zone of the same name need no icon.
      const bool hasTag = !zone || The<RoomUpgradeData>().GetIconInfoByZoneType(*zone);
      if (!hasTag) Complain("config/RoomUpgradeData.json: zonesIcons has no entry for {}", name);
    }
  }

  /// Whoever can't bring the goods that a price asks for must be able to pay with gems.
  void CheckGoodsInPrices() {
    // A set, so goods that many objects ask for are reported once.
    std::set<TransferableItemType> wanted;
    for (const HotelId hotel : HotelsInOrder()) {
      for (const HotelBalance::Object& object : ReadHotelBalance(hotel).objects) {
        for (const auto& [type, count] : object.goods) wanted.insert(type);
      }
    }
    for (const TransferableItemType type : wanted) {
      if (The<CurrencyData>().GetTransferItemExchangeRate(type, Currency::Gem)) continue;
      Complain("remote/exchangeRates.json has no price in gems for {}", ToName(type));
    }
  }

  void CheckConditions() {
    for (const auto& [feature, condition] : The<HotelsData>().featuresConditions) {
      CheckCondition(fmt::format("config/HotelsData.json, {}", ToName(feature)), condition.get());
    }
  }

  /// Checks that the game reads every remote value.
  void CheckRemote() {
    // Serves just for the lookup by name: `Find` wants an object and a place for the address, but
    // what counts here is whether it finds the key.
    TessomGameConfig known;
    // Copies the document, because the one returned by `Read` may be gone after this statement
    // while the loop still needs its items.
    const Json document = *engine::Document::Read(Content() / "remote/remote.json").json;
    for (const auto& [key, value] : document.items()) {
      void* address = nullptr;
      if (!engine::FieldsOf<TessomGameConfig>()->Find(key, &known, address)) {
        Complain("remote/remote.json: the game never reads the key \"{}\"", key);
      }
      CheckReplaced(key, value);
    }
  }

  /// Checks that every product and every hotel named in these files exists.
  void CheckIds() {
    for (const std::string folder : {"config", "remote"}) {
      for (const auto& file : fs::directory_iterator(Content() / folder)) {
        // Takes the files directly in the folder and leaves out folders below it.
        if (!file.is_regular_file()) continue;
        const std::string name = folder + "/" + file.path().filename().string();
        ForEachText(*engine::Document::Read(file.path()).json, [&](const std::string& text) { CheckId(name, text); });
      }
    }
  }

  /// Where remote.json replaces a whole file, changes to that file have no effect.
  void CheckReplaced(const std::string& key, const Json& replacement) {
    // A key replaces the file of the same name: "dailyQuests" would stand for
    // "remote/dailyQuests.json". Keys without such a file have nothing to compare.
    const fs::path file = Content() / "remote" / (key + ".json");
    if (!fs::exists(file)) return;
    const auto counting = IdsIn(replacement);
    // Looks in one direction only: ids that are new in the replacement are fine.
    for (const std::string& id : IdsIn(*engine::Document::Read(file).json)) {
      if (!counting.contains(id)) {
        Complain("remote/{}.json: {} is never used; remote/remote.json replaces this list", key, id);
      }
    }
  }

  /// The look of a quest is in one file and its goal in another, so both files must have the same ids.
  void CheckQuests() {
    const Json looks = *engine::Document::Read(Content() / "config/DailyQuests.json").json;
    const Json remote = *engine::Document::Read(Content() / "remote/remote.json").json;
    std::set<std::string> shown;
    for (const Json& quest : looks.at("quests")) {
      // Uses `dump`, as `IdsIn` does, since the two sets are compared as text below. `at` throws
      // if a field is missing, so each quest here must have "ids".
      for (const Json& id : quest.at("ids")) shown.insert(id.dump());
    }
    const auto drawn = IdsIn(remote.at("dailyQuests"));
    for (const std::string& id : shown) {
      if (!drawn.contains(id)) Complain("config/DailyQuests.json: quest {} is missing in remote/remote.json", id);
    }
    for (const std::string& id : drawn) {
      if (!shown.contains(id)) Complain("remote/remote.json: quest {} is missing in config/DailyQuests.json", id);
    }
  }

  void CheckGifts() {
    for (const auto& file : fs::directory_iterator(Content() / "config")) {
      if (file.is_regular_file()) CheckGifts(file.path(), *engine::Document::Read(file.path()).json, "");
    }
  }

  // Walks down the document and builds up `place` from names and positions, such as
  // "/days/2/rewards/0". An object at a place that fits the pattern is read as a gift, and the
  // walk doesn't go into it. A list at ".../rewards" fits too but is no object, so its items are
  // visited one by one.
  void CheckGifts(const fs::path& file, const Json& json, const std::string& place) {
    static const std::regex gift(R"(.*/(prizes?|barPrizes|rewards)(/\d+)?)");
    if (json.is_object() && std::regex_match(place, gift)) {
      // An exception from reading or checking a gift becomes a problem with its file and place,
      // and the walk goes on to the next gift.
      try {
        CheckRewards(engine::ReadJson<Rewards>(json));
      } catch (const std::exception& error) {
        _problems.push_back(engine::ContentProblem{file, place, error.what()}.ToText());
      }
    } else if (json.is_structured()) {
      for (const auto& [name, value] : json.items()) CheckGifts(file, value, place + "/" + name);
    }
  }

  /// Looks for products inside the text, too, since a remote value is often a whole document in one string.
  void CheckId(const std::string& file, const std::string& text) {
    // The name of a hotel must be the whole text, whereas products are searched for inside it, and
    // each one found is looked up. The patterns are static, so they are built once and not for
    // each text.
    static const std::regex hotel("Hotel_\\w+"), product("quenvale_\\w+");
    if (std::regex_match(text, hotel) && !engine::FromName<HotelId>(text)) {
      Complain("{}: there is no hotel \"{}\"", file, text);
    }
    for (std::sregex_iterator found(text.begin(), text.end(), product), end; found != end; ++found) {
      if (!The<Purchases>().Find(found->str())) Complain("{}: there is no product \"{}\"", file, found->str());
    }
  }

  void CheckLetters() {
    engine::Fonts fonts(Content() / "fonts");
    for (const auto& file : fs::directory_iterator(Content() / "texts")) {
      const Json texts = *engine::Document::Read(file.path()).json;
      for (const auto& [key, value] : texts.items()) {
        std::string text = value.get<std::string>();
        // Line breaks are taken out before shaping, so they can't be reported as missing letters.
        std::erase(text, '\n');
        const auto glyphs = fonts.Shape(text, engine::FontWeight::Plain);
        // Index 0 is the glyph that a font uses for letters it doesn't have. The search stops at
        // the first one, so a text gives at most one complaint.
        const auto missing = std::ranges::find(glyphs, 0u, &engine::ShapedGlyph::index);
        if (missing == glyphs.end()) continue;
        // Shows 4 bytes from the missing letter on, as a letter in UTF-8 takes up to 4; after a
        // shorter one, some of the text that follows is shown too.
        Complain("texts/{}: the fonts lack a letter of \"{}\", at {}", file.path().filename().string(), key,
                 text.substr(missing->from, 4));
      }
    }
  }

  std::vector<std::string> _problems;
};

}  // namespace

// Creates a new `Tables` for each call, so no problems are left over from an earlier one.
std::vector<std::string> CheckTables() { return Tables().Check(); }

}  // namespace game
