"""What stands in each hotel after the first one. Everything else is made from this."""

from dataclasses import dataclass, field

CURVES = {  # the price of an ordinary step by the hotel level from which it can be bought
    7: [90, 400, 1300, 2600, 3600, 5000, 6800],
    9: [90, 400, 1300, 2500, 3000, 4200, 5400, 6800, 8200],
    10: [90, 400, 1300, 2500, 3000, 4000, 5200, 6800, 8500, 10200],
    12: [90, 400, 1300, 2500, 3000, 3500, 4600, 6200, 7800, 9300, 10800, 12000],
}


@dataclass
class Plan:
    name: str
    theme: str
    factor: int  # of all money
    levels: int
    rooms: int
    machines: tuple  # kind, word in the id, number, item
    special: tuple  # id, kind, item
    places: tuple  # word in the id, kind, number
    stars: list  # in all for level 2 and on
    # The house from above, with the lobby below: the number of a wing, D the restaurant, S the special room, which both
    # open to the front only, a dot a garden. A = is a passage through all of the house.
    ground: str
    dishes: list = field(default_factory=list)
    others: list = field(default_factory=list)

    @property
    def zones(self):
        """A zone without a wing opens the special room."""
        return max(int(word) for word in self.ground.split() if word.isdigit())


HOTELS = [
    Plan("Hotel_2", "Palm Bay, a beach resort", 2, 10, 38, ("Vending", "Wending", 6, "Can"),
         ("SwimmingPool", "Pool", "Towel"), ("Sunbed", "Sunbed", 6),
         [30, 92, 184, 284, 383, 489, 588, 716, 811, 943],
         """
         .  14 .
         11 12 13
         8  9  10
         =
         6  .  7
         3  S  4
         =
         D  1  2
         """, dishes=["DishSteak", "DishSalad"]),
    Plan("Hotel_3", "Pine Lodge, in a snowy forest", 3, 12, 40, ("Coffee", "Coffee", 6, "Coffee"),
         ("FireZone", "FireZone", "Wood"), ("Hearth", "Fireplace", 5),
         [30, 83, 176, 268, 345, 430, 540, 633, 742, 811, 879, 976],
         """
         .  14 .
         11 12 13
         8  9  10
         =
         6  .  7
         4  S  5
         =
         3  1  2
         """, others=["Bar", "Parking"]),
    Plan("Hotel_4", "Bamboo House, by still water", 4, 12, 36, ("Coffee", "Coffee", 6, "Coffee"),
         ("StoneGarden", "StoneGarden", "Mat"), ("Mat", "YogaPlace", 6),
         [30, 92, 191, 269, 336, 400, 490, 564, 652, 718, 786, 909],
         """
         11 12 13
         8  9  10
         =
         .  6  7
         S  3  4
         =
         D  1  2
         """, dishes=["DishSteak", "DishSalad"], others=["Parking"]),
    Plan("Hotel_6", "Studio Tropic, a film lot in the jungle", 5, 9, 27, ("Vending", "Wending", 5, "FruitBasket"),
         ("Cinema", "Cinema", "CinemaPillow"), ("Seat", "CinemaSeat", 6),
         [30, 92, 184, 277, 358, 417, 512, 585, 713],
         """
         9  10
         7  8
         4  6
         =
         3  .
         2  S
         =
         D  1
         """, dishes=["DishCoconut", "DishDragonfruit"], others=["Bar"]),
    Plan("Hotel_Halloween", "Moonlit Manor, home of friendly ghosts", 4, 7, 21, ("Vending", "Wending", 4, "Potion"),
         ("Graveyard", "Graveyard", "GraveyardRug"), ("Rest", "Grave", 6),
         [30, 92, 205, 292, 367, 425, 557],
         """
         7  8
         4  6
         =
         3  .
         2  S
         =
         D  1
         """, dishes=["DishBrain", "DishGarbage"]),
    Plan("Hotel_7", "Neon Park, a night fair", 6, 12, 40, ("Vending", "Wending", 6, "Blaster"),
         ("LunaPark", "Lunapark", "Battery"), ("Ride", "LunaparkSeat", 6),
         [30, 92, 184, 271, 353, 439, 554, 644, 754, 823, 891, 988],
         """
         13 .  14
         10 11 12
         7  8  9
         =
         .  5  6
         S  3  4
         =
         D  1  2
         """, dishes=["DishSoda", "DishPizza"]),
    Plan("Hotel_8", "Festival Camp, tents and lights", 8, 12, 38, ("Vending", "Wending", 6, "Can"),
         ("PartyScene", "FestivalScene", "PartyGlove"), ("Spot", "FestivalScenePlace", 6),
         [30, 92, 184, 271, 353, 439, 532, 613, 706, 773, 841, 951],
         """
         13 .  .
         10 11 12
         7  8  9
         =
         5  .  6
         3  S  4
         =
         D  1  2
         """, dishes=["DishBurger"], others=["Bar"]),
    Plan("Hotel_9", "Reef Pier, a house on stilts", 10, 10, 36, ("Vending", "Wending", 6, "DivingBallon"),
         ("FishingRoom", "FishingRoom", "Bucket"), ("Pier", "FishingRoomPlace", 6),
         [30, 92, 184, 256, 366, 445, 547, 655, 748, 893],
         """
         11 12 13
         8  9  10
         =
         6  .  7
         3  S  4
         =
         D  1  2
         """, dishes=["DishSushi", "DishRamen"]),
    Plan("Hotel_10", "Olive Terrace, white walls", 12, 10, 36, ("Vending", "Wending", 6, "GrapeWine"),
         ("Amphitheater", "Amphitheater", "AmphitheaterPillow"), ("Row", "AmphitheaterPlace", 6),
         [30, 92, 191, 269, 379, 458, 560, 668, 761, 906],
         """
         .  13 .
         10 11 12
         =
         8  .  9
         6  .  7
         3  S  4
         =
         D  1  2
         """, dishes=["DishGreekSalad", "DishGreekDolma"], others=["Parking"]),
    Plan("Hotel_11", "Sweet Springs, a pink mountain spa", 15, 12, 40, ("Vending", "Wending", 5, "ChocolateBox"),
         ("SPA", "SPA", "JacuzziTowel"), ("Tub", "SPASeat", 6),
         [30, 92, 179, 270, 348, 433, 548, 645, 760, 830, 898, 995],
         """
         13 .  14
         10 11 12
         7  8  9
         =
         5  .  6
         3  S  4
         =
         D  1  2
         """, dishes=["DishCake", "DishIceCream"], others=["Bar"]),
]
