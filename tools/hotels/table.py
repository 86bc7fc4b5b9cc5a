"""What stands in each hotel after the first one. Everything else is made from this."""

from dataclasses import dataclass, field
from typing import NamedTuple

CURVES = {  # the price of an ordinary step by the hotel level from which it can be bought
    7: [90, 400, 1000, 2200, 3600, 5000, 6800],
    9: [90, 400, 1000, 2100, 3000, 4300, 5600, 7000, 8400],
    10: [90, 400, 1000, 2000, 2700, 3600, 4800, 6300, 8100, 10000],
    12: [90, 400, 1000, 2000, 2700, 3500, 4500, 6000, 7600, 9100, 10700, 12200],
}


class Machines(NamedTuple):
    kind: str
    word: str  # in their ids
    item: str
    wings: list  # those with a machine; players lose the machines of wings that are removed from this list


class SpecialRoom(NamedTuple):
    id: str
    kind: str
    item: str


class Places(NamedTuple):
    """The places for guests in the special room."""
    word: str
    kind: str
    count: int


@dataclass
class Plan:
    name: str
    theme: str
    factor: int  # of all money
    levels: int
    rooms: int
    machines: Machines
    special: SpecialRoom
    places: Places
    # What the first level sells, and for how much; all else waits. The player's first money pays for the first thing,
    # which puts the others on sale; most players then buy the cheapest. No two hotels in a row begin alike.
    opening: list
    # The house from above, with the lobby below: the number of a wing, D the restaurant, S the special room, which both
    # open to the front only, a dot a garden. A = is a passage through all of the house.
    ground: str
    wish: str  # what guests ask for by the way
    looks: list  # the colours of carpet, its edge and sofas, from the first level to the last
    floor: tuple  # the colours of the floors in its rooms, as in its "Painted"
    dishes: list = field(default_factory=list)
    others: list = field(default_factory=list)
    # Factor on prices from the third level on: more where a bar earns from the start, less without a restaurant.
    later: float = 1
    first_income: int = 12  # the price of its first income upgrade
    given: dict = field(default_factory=dict)  # steps that are priced by hand: money, goods

    @property
    def zones(self):
        """A zone without a wing opens the special room."""
        return max(int(word) for word in self.ground.split() if word.isdigit())

    @property
    def has_elevator(self):
        """It leads to the next hotel."""
        return self.name not in ("Hotel_Halloween", LAST)


LAST = "Hotel_11"  # no hotel follows
FIRST_ROOM = "Zone_1.Room_01"  # there from the start, in every hotel

HOTELS = [
    Plan("Hotel_2", "Palm Bay, a beach resort", 2, 10, 38,
         Machines("Vending", "Wending", "Can", [2, 4, 6, 9, 11, 14]),
         SpecialRoom("SwimmingPool", "Pool", "Towel"), Places("Sunbed", "Sunbed", 6),
         [("Zone_1.Room_02", 150), ("Restaurant", 75), ("Zone_1.Room_03", 90), ("Zone_1.Cleaner", 100),
          ("Zone_1.Room_01", 170), ("Zone_1.Room_02", 195), ("Lobby.Reception", 220), ("Zone_1.Room_03", 240)],
         """
         .  14 .
         11 12 13
         8  9  10
         =
         6  .  7
         3  S  4
         =
         D  1  2
         """, wish="Fan",
         looks=[("#22AFC0", "gold", "#22AFC0"), ("#1C9BD0", "linen", "#F2858F"),
                       ("#F2858F", "gold", "#1C9BD0"), ("#15708A", "gold", "#F2C14B")], floor=("#DDF3F3", "#CFECEE"),
         dishes=["DishSteak", "DishSalad"],
         given={"Zone_1.Room_01": (50, None), "Zone_4": (2900, {"Can": 10, "DishSteak": 4})}),
    Plan("Hotel_3", "Pine Lodge, in a snowy forest", 3, 12, 40,
         Machines("Coffee", "Coffee", "Coffee", [2, 4, 6, 9, 11, 14]),
         SpecialRoom("FireZone", "FireZone", "Wood"), Places("Hearth", "Fireplace", 5),
         [("Zone_1.Room_02", 150), ("FireZone", 100), ("Hearth_01", 105), ("Zone_1.Room_03", 125),
          ("Lobby.Reception", 150), ("Zone_1.Room_02", 190), ("Zone_1.Cleaner", 240), ("Zone_1.Room_01", 280),
          ("Zone_1.Room_03", 300)],
         """
         .  14 .
         11 12 13
         8  9  10
         =
         6  .  7
         4  S  5
         =
         3  1  2
         """, wish="Heater",
         looks=[("#2F7F6B", "gold", "#2F7F6B"), ("#A8483C", "linen", "#2F7F6B"),
                       ("#7A3E2A", "gold", "#C8654B"), ("#24506B", "gold", "#B8402F")], floor=("#EFD9B8", "#E7CDA8"),
         others=["Bar", "Parking"], later=0.93, first_income=9),
    Plan("Hotel_4", "Bamboo House, by still water", 4, 12, 36,
         Machines("Coffee", "Coffee", "Coffee", [2, 4, 6, 8, 10, 13]),
         SpecialRoom("StoneGarden", "StoneGarden", "Mat"), Places("Mat", "YogaPlace", 6),
         [("Zone_2", 150), ("Zone_2.Room_01", 55), ("Zone_2.Coffee", 110), ("Zone_2.Room_02", 120),
          ("Zone_2.Cleaner", 165), ("Zone_1.Room_02", 230), ("Zone_2.Room_03", 300), ("Zone_1.Cleaner", 330),
          ("Lobby.Reception", 360)],
         """
         11 12 13
         8  9  10
         =
         .  6  7
         S  3  4
         =
         D  1  2
         """, wish="Slippers",
         looks=[("#4E6FA8", "gold", "#4E6FA8"), ("#5E8F6B", "linen", "#4E6FA8"),
                       ("#3D5A55", "gold", "#D88FA0"), ("#8A3B4A", "gold", "#3D5A55")], floor=("#E9EAC8", "#DEE0B8"),
         dishes=["DishSteak", "DishSalad"], others=["Parking"]),
    Plan("Hotel_6", "Studio Tropic, a film lot in the jungle", 5, 9, 27,
         Machines("Vending", "Wending", "FruitBasket", [2, 4, 6, 8, 10]),
         SpecialRoom("Cinema", "Cinema", "CinemaPillow"), Places("Seat", "CinemaSeat", 6),
         [("Zone_1.Room_02", 150), ("Bar", 160), ("Lobby.Reception", 600), ("Zone_1.Room_01", 680),
          ("Zone_1.Room_02", 740), ("Zone_1.Room_03", 800), ("Zone_1.Cleaner", 850), ("Zone_1.Room_03", 900)],
         """
         9  10
         7  8
         4  6
         =
         3  .
         2  S
         =
         D  1
         """, wish="Champaign",
         looks=[("#8E4FB0", "gold", "#8E4FB0"), ("#C8455F", "linen", "#8E4FB0"),
                       ("#1F8A70", "gold", "#E8694A"), ("#A8242F", "gold", "#2A2740")], floor=("#F3E6D2", "#EBDCC4"),
         dishes=["DishCoconut", "DishDragonfruit"], others=["Bar"], later=1.1, first_income=9),
    Plan("Hotel_Halloween", "Moonlit Manor, home of friendly ghosts", 4, 7, 21,
         Machines("Vending", "Wending", "Potion", [2, 4, 6, 8]),
         SpecialRoom("Graveyard", "Graveyard", "GraveyardRug"), Places("Rest", "Grave", 6),
         [("Zone_5", 60), ("Graveyard", 90), ("Rest_01", 50), ("Zone_1.Room_02", 105), ("Zone_1.Cleaner", 165),
          ("Zone_1.Room_03", 200), ("Rest_02", 240), ("Lobby.Reception", 280), ("Zone_1.Room_01", 330),
          ("Zone_1.Room_02", 360)],
         """
         7  8
         4  6
         =
         3  .
         2  S
         =
         D  1
         """, wish="TeddyBear",
         looks=[("#7E5AA6", "gold", "#7E5AA6"), ("#5A8F3E", "linen", "#7E5AA6"),
                       ("#E07A2F", "gold", "#33274C"), ("#33274C", "gold", "#E07A2F")], floor=("#D3D3C4", "#C7C8B8"),
         dishes=["DishBrain", "DishGarbage"]),
    Plan("Hotel_7", "Neon Park, a night fair", 6, 12, 40,
         Machines("Vending", "Wending", "Blaster", [2, 4, 6, 9, 11, 14]),
         SpecialRoom("LunaPark", "Lunapark", "Battery"), Places("Ride", "LunaparkSeat", 6),
         [("Zone_1.Room_02", 150), ("LunaPark", 200), ("Ride_01", 210), ("Zone_1.Room_03", 220), ("Ride_02", 320),
          ("Zone_1.Cleaner", 340), ("Zone_1.Room_02", 420), ("Zone_1.Room_01", 490), ("Lobby.Reception", 540)],
         """
         13 .  14
         10 11 12
         7  8  9
         =
         .  5  6
         S  3  4
         =
         D  1  2
         """, wish="Fan",
         looks=[("#6A55D8", "gold", "#6A55D8"), ("#D84FA8", "linen", "#45B6E0"),
                       ("#2F8FD8", "gold", "#D84FA8"), ("#2A2760", "#45E6F0", "#D84FA8")], floor=("#DAD6FA", "#CFCAF6"),
         dishes=["DishSoda", "DishPizza"], first_income=9),
    Plan("Hotel_8", "Festival Camp, tents and lights", 8, 12, 38,
         Machines("Vending", "Wending", "Can", [2, 4, 6, 8, 10, 13]),
         SpecialRoom("PartyScene", "FestivalScene", "PartyGlove"), Places("Spot", "FestivalScenePlace", 6),
         [("Zone_1.Room_02", 150), ("Bar", 270), ("Restaurant", 700), ("Zone_1.Room_03", 800), ("Barman", 900),
          ("Lobby.Reception", 1050), ("Zone_1.Cleaner", 1150), ("Zone_1.Room_01", 1250)],
         """
         13 .  .
         10 11 12
         7  8  9
         =
         5  .  6
         3  S  4
         =
         D  1  2
         """, wish="Iron",
         looks=[("#5B6BD0", "gold", "#5B6BD0"), ("#E0559F", "linen", "#5B6BD0"),
                       ("#2FA89A", "gold", "#E0559F"), ("#3B3A86", "gold", "#F2A03B")], floor=("#FBEFD6", "#F3E4C4"),
         dishes=["DishBurger"], others=["Bar"], later=1.1),
    Plan("Hotel_9", "Reef Pier, a house on stilts", 10, 10, 36,
         Machines("Vending", "Wending", "DivingBallon", [2, 4, 6, 8, 10, 13]),
         SpecialRoom("FishingRoom", "FishingRoom", "Bucket"), Places("Pier", "FishingRoomPlace", 6),
         [("Zone_1.Room_02", 150), ("Restaurant", 340), ("Zone_1.Room_03", 400), ("Waiter", 490),
          ("Zone_1.Room_02", 700), ("Zone_1.Cleaner", 850), ("Lobby.Reception", 950), ("Zone_1.Room_01", 1150),
          ("Zone_1.Room_03", 1250)],
         """
         11 12 13
         8  9  10
         =
         6  .  7
         3  S  4
         =
         D  1  2
         """, wish="Slippers",
         looks=[("#2B4F94", "gold", "#2B4F94"), ("#2A9AA8", "linen", "#E8694A"),
                       ("#E8694A", "gold", "#2B4F94"), ("#173A5C", "gold", "#2A9AA8")], floor=("#E4EEF2", "#D6E4EB"),
         dishes=["DishSushi", "DishRamen"], first_income=9),
    Plan("Hotel_10", "Olive Terrace, white walls", 12, 10, 36,
         Machines("Vending", "Wending", "GrapeWine", [2, 4, 6, 8, 10, 13]),
         SpecialRoom("Amphitheater", "Amphitheater", "AmphitheaterPillow"), Places("Row", "AmphitheaterPlace", 6),
         [("Zone_1.Room_02", 150), ("Parking", 400), ("Lobby.Reception", 1000), ("Zone_1.Room_03", 1100),
          ("Zone_1.Room_03", 1200), ("Zone_1.Cleaner", 1300), ("Zone_1.Room_01", 1400), ("Zone_1.Room_02", 1500)],
         """
         .  13 .
         10 11 12
         =
         8  .  9
         6  .  7
         3  S  4
         =
         D  1  2
         """, wish="Champaign",
         looks=[("#2F66C8", "gold", "#2F66C8"), ("#6F8F3E", "linen", "#2F66C8"),
                       ("#C8654B", "gold", "#6F8F3E"), ("#1F3F8A", "gold", "#C8A04B")], floor=("#F6F8FC", "#E6ECF6"),
         dishes=["DishGreekSalad", "DishGreekDolma"], others=["Parking"]),
    Plan("Hotel_11", "Sweet Springs, a pink mountain spa", 15, 12, 40,
         Machines("Vending", "Wending", "ChocolateBox", [2, 5, 8, 11, 14]),
         SpecialRoom("SPA", "SPA", "JacuzziTowel"), Places("Tub", "SPASeat", 6),
         [("Zone_1.Room_02", 150), ("SPA", 500), ("Tub_01", 530), ("Zone_1.Room_03", 680), ("Keeper", 730),
          ("Zone_1.Room_01", 850), ("Zone_1.Cleaner", 950), ("Zone_1.Room_03", 1250), ("Lobby.Reception", 1500),
          ("Zone_1.Room_02", 1650)],
         """
         13 .  14
         10 11 12
         7  8  9
         =
         5  .  6
         3  S  4
         =
         D  1  2
         """, wish="Pillow",
         looks=[("#45BFA9", "gold", "#45BFA9"), ("#E88FB0", "linen", "#8A5138"),
                       ("#8A5138", "gold", "#E88FB0"), ("#A8446B", "gold", "#45BFA9")], floor=("#FFF6EC", "#FFE6EA"),
         dishes=["DishCake", "DishIceCream"], others=["Bar"]),
]
