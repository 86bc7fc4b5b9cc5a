/*
 * Sets up an open hotel in which tests place things that hold items and let them pass items to
 * each other. The Add functions build a carrier, the player, a shelf or a target, set its type and
 * the types it deals with, initialize it with the session and remember it in holders. A test then
 * fills holders, moves them within reach of each other with Put, lets time pass with Wait and
 * looks at the result.
 */
#pragma once

#include "core/Layers.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/physics/Physics.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/PlayerAnimator.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/StorageShelf.h"
#include "tests/support/TestGame.h"

namespace tests {

using namespace game;
using engine::vec3;

// The default place of a carrier, away from the origin, so that it meets others only once the test
// moves it.
inline constexpr vec3 kFarAway{50, 0, 0};

/// An open hotel with holders that stand or walk where the test puts them.
struct Storage : TestGame {
  std::vector<engine::Ref<ItemsHolderBase>> holders;

  Storage() {
    game::DeclareLayers();
    // Read before the hotel opens, so that the transfer settings are there for whatever starts
    // with it.
    run.app.assets.Read("ItemsTransferData", The<ItemsTransferData>());
    OpenHotel(game::HotelId::Hotel_1);
  }

  // The prefab goes under a node of its own, which carries the position and which Put moves later.
  // The callback runs before Initialize, so the types it sets are already in place there.
  template <class Holder>
  Holder& Add(const std::string& prefab, vec3 position, const std::function<void(Holder&)>& set = {}) {
    engine::Node& root = session->GetNode().CreateChild("root");
    root.SetPosition(position);
    auto& holder = run.app.assets.Clone(*run.app.assets.ReadPrefab(prefab), root).Need<Holder>();
    if (set) set(holder);
    holder.Initialize(*session);
    holders.emplace_back(holder);
    return holder;
  }
  CharacterItemsHolder& AddCarrier(vec3 position = kFarAway, ItemsHolderType type = ItemsHolderType::Player) {
    return Add<CharacterItemsHolder>("Hotel/CarriedStack", position, [&](CharacterItemsHolder& holder) {
      holder.holderType = type;
      // Both sides have to name each other: a shelf from AddShelf lists Player as a receiver, and
      // this carrier lists Shelf as a source.
      holder.canAddFromTypes = {ItemsHolderType::Shelf, ItemsHolderType::Player};
      holder.canGiveToTypes = {ItemsHolderType::Trashbin, ItemsHolderType::Table, ItemsHolderType::UpgradeUnlockZone,
                               ItemsHolderType::Supplier};
    });
  }
  /// The player's whole character.
  CharacterCarryHandler& AddPlayer(vec3 position) {
    engine::Node& root = run.app.assets.Clone(*run.app.assets.ReadPrefab("PlayerCharacter"), session->GetNode());
    root.SetPosition(position);
    auto& hands = *root.GetBelow<CharacterCarryHandler>();
    hands.Initialize(*session, root.GetBelow<PlayerAnimator>(), root.Need<PlayerMovement>());
    holders.emplace_back(hands.holder);
    return hands;
  }
  // Built in code and not from a prefab, and completed before it joins the scene. The session's
  // node then owns it; the pointer node is empty after the move, but the reference to the shelf
  // stays valid, as the node itself doesn't move in memory.
  game::StorageShelf& AddShelf(vec3 position, TransferableItemType type) {
    auto node = std::make_unique<engine::Node>("shelf");
    auto& shelf = node->Add<game::StorageShelf>();
    shelf.itemType = type;
    shelf.holderType = ItemsHolderType::Shelf;
    shelf.canGiveToTypes = {ItemsHolderType::Player, ItemsHolderType::Supplier};
    shelf.itemsRoot = *node;
    AddReach(*node, shelf);
    node->SetLocalPosition(position);
    session->GetNode().Add(std::move(node));
    shelf.Initialize(*session);
    holders.emplace_back(shelf);
    return shelf;
  }
  TargetAmountHolder& AddTarget(vec3 position, ItemsHolderType type = ItemsHolderType::UpgradeUnlockZone) {
    return Add<TargetAmountHolder>("Hotel/ZoneItemsReceiver", position,
                                   [&](TargetAmountHolder& holder) { holder.holderType = type; });
  }
  // The layer has to be known by name, which is why the constructor declares the layers first.
  static void AddReach(engine::Node& node, ItemsHolderBase& holder) {
    node.Add<engine::Collider>().layer = "ItemHolder";
    holder.interactionHandler = node.Add<ItemsHoldersInteractionHandler>();
  }

  // The holder's itemsRoot must be set, since the new items are cloned under it before they are
  // handed over in one call. No other holder gives them away.
  void Fill(ItemsHolderBase& holder, const std::vector<TransferableItemType>& types) {
    std::vector<ItemToCarry*> items;
    for (const auto type : types) {
      const auto prefab = run.app.assets.ReadPrefab(game::StorageShelf::ItemPath(type));
      items.push_back(&run.app.assets.Clone(*prefab, *holder.itemsRoot).Need<ItemToCarry>());
    }
    holder.ForceAddItems(items);
  }
  // Meant for holders made by Add, whose parent is a node of their own. A shelf's parent is the
  // session's node, so this would shift the whole hotel.
  static void Put(ItemsHolderBase& holder, vec3 position) { holder.GetNode().Parent()->SetPosition(position); }
  int Errors() const {
    return static_cast<int>(
        std::ranges::count(run.log.Lines(), engine::LogLevel::Error, &engine::LogCapture::Line::level));
  }
  // Half a step is added because the cast cuts off: 0.1 seconds give 6.5 and so 6 steps, even if
  // the product falls a hair short of 6.
  void Wait(double seconds) { run.Step(static_cast<int>(seconds * 60 + 0.5)); }
};

}  // namespace tests
