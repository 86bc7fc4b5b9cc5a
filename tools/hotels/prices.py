"""Prices, stars, rents and staff of a hotel: its balance."""

import json

from .table import CURVES, FIRST_ROOM

ROOM_WEIGHTS = [(0.65, 1.00, 1.05), (0.95, 1.08, 1.14), (1.10, 1.16, 1.23)]
PRESTIGE_PRICES = (1, 2.7, 5)


def rounded(price):
    step = next(step for limit, step in ((200, 5), (1000, 10), (5000, 50), (20000, 100), (1e9, 500)) if price < limit)
    return round(price / step) * step


def half_up(number):
    return int(number + 0.5)


def passive_income(kinds):
    """What a kind of object earns a second while the hotel is left alone, by its level."""
    income = {"Room": [0.02, 0.04, 0.07]}
    income.update({kind: [0.04] for kind in ("Toilet", "Vending") if kind in kinds or (kind == "Vending" and "Coffee" in kinds)})
    large = ("Restaurant", "Parking", "Bar", "Pool", "FireZone", "StoneGarden", "Cinema", "Graveyard", "Lunapark",
             "FestivalScene", "FishingRoom", "Amphitheater", "SPA")
    income.update({kind: [0.07] for kind in large if kind in kinds})
    return income


def income_upgrades(first_price):
    return [{"price": first_price + 3 * i, "income": round(0.2 + 0.05 * i, 2)} for i in range(10)]


class Balance:
    def __init__(self, plan):
        self.factor, self.levels, self.given, self.first_income = plan.factor, plan.levels, plan.given, plan.first_income
        self.opening = {}  # prices by id
        for id, price in plan.opening:
            self.opening.setdefault(id, []).append(price)
        self.starts_with_rest = plan.special.id in self.opening
        self.base = [plan.factor * price * (plan.later if level > 2 else 1)
                     for level, price in enumerate(CURVES[plan.levels], 1)]
        self.objects = []
        self.add_lobby(plan.others, plan.dishes, plan.has_elevator)
        self.add_special_room(plan.special, plan.places)
        self.add_zones(plan)

    def add(self, id, kind, steps, goods=None):
        """`steps` has a pair for each step: the hotel level from which it can be bought, and its weight, which is a
        factor on the ordinary price at that level. Steps with weight 0 are there from the start; the first level sells
        what the opening names, and nothing else."""
        first = [0 for _, weight in steps if not weight] + self.opening.get(id, [])
        levels = [1 if step < len(first) else min(max(level, 2), self.levels) for step, (level, _) in enumerate(steps)]
        prices = first + [self.base[level - 1] * weight for level, (_, weight) in zip(levels, steps)][len(first):]
        if id in self.given:
            prices[0], goods = self.given[id]
        row = {"id": id, "kind": kind, "from": levels,
               "price": [[rounded(rounded(price) * factor) for price in prices] for factor in PRESTIGE_PRICES]}
        if goods:
            row["goods"] = goods
        self.objects.append(row)

    def add_lobby(self, others, dishes, has_elevator):
        self.add("Lobby.Reception", "Reception", [(1, 1), (self.levels // 2, 1.1), (self.levels - 1, 1.05)])
        self.add("Supplier", "Supplier", [(2, 1.05), (5, 1.1), (min(7, self.levels - 1), 0.9)])
        if dishes:
            first, weight = (3, 0.55) if self.starts_with_rest else (2, 1.3)
            self.add("Restaurant", "Restaurant", [(first, weight)])
            self.add("Waiter", "Waiter", [(level, 1) for level in (first, 5, 7, 9)])
        if "Parking" in others:
            self.add("Parking", "Parking", [(3, 0.85)])
            self.add("Parker", "Parker", [(4, 0.85)])
        if "Bar" in others:
            level = half_up(self.levels / 2 if self.starts_with_rest else self.levels * 2 / 3)
            self.add("Bar", "Bar", [(level, 0.85)])
            self.add("Barman", "Barman", [(level, 0.85)])
        if has_elevator:
            self.add("Elevator", "Elevator", [({9: 7, 10: 8, 12: 9}[self.levels], 0.94)])

    def add_special_room(self, special, places):
        self.special_level = middle = self.levels // 2
        levels, keeper = [middle + i // 2 for i in range(places.count)], [(middle, 0.9), (middle + 2, 0.9)]
        if self.starts_with_rest:
            levels, keeper = range(1, places.count + 1), [(2, 0.65), (4, 0.9)]  # the room stays small for long
        self.add(special.id, special.kind, [(middle, 1)])
        for i, level in enumerate(levels, 1):
            self.add(f"{places.word}_{i:02}", places.kind, [(level, 0.5)])
        self.add("Keeper", "PoolCleaner", keeper)

    def add_zones(self, plan):
        zones, machines = plan.zones, plan.machines
        missing = 3 * zones - plan.rooms
        for zone in range(1, zones + 1):
            level = 1 if zone == 1 else 2 + (zone - 2) * (self.levels - 1) // (zones - 1)
            is_garden = zone == 5 and missing >= 3  # of the special room, which must not have to wait for it
            if is_garden:
                level = min(level, self.special_level)
            name = f"Zone_{zone}"
            goods = None  # three trips at most: towards the end of a level little else is for sale
            if zone >= 3 and name not in self.opening:
                goods = {machines.item: min(3 + zone, 8)}
            if zone >= 6:
                open_goods = plan.dishes + ([plan.special.item] if level > self.special_level else [])
                if open_goods:
                    goods[open_goods[zone % len(open_goods)]] = 4
            self.add(name, "Zone", [(level, 0 if zone == 1 else 0.6)], goods)

            room_count = 3
            if is_garden:
                room_count = 0
            if zone == zones:
                room_count -= missing % 3
            for room in range(room_count):
                id = f"{name}.Room_{room + 1:02}"
                # The first zone must give the stars of the first level by itself.
                second = 1 if zone == 1 else level + 1
                steps = list(zip((level, second, level + 2), ROOM_WEIGHTS[room]))
                if id == FIRST_ROOM:
                    steps[0] = (1, 0)
                elif zone == 2 and room == 0:
                    steps[0] = (level, 0.45)  # cheap: only three rooms earn then, and nothing else is for sale
                self.add(id, "Room", steps)
            if room_count:
                self.add(f"{name}.Cleaner", "Cleaner", [(level, 1), (level + 2, 0.9)])
            if zone in machines.wings:
                self.add(f"{name}.{machines.word}", machines.kind, [(level, 0.55 if zone == 2 else 0.8)])

    def level_rows(self, stars):
        """Each level asks for all stars that can be bought by then, less an eighth of those it adds."""
        total = 0
        for level in range(1, self.levels + 1):
            own = sum(stars[row["kind"]][step] for row in self.objects for step, start in enumerate(row["from"])
                      if start == level and row["price"][0][step])
            total += own
            soft = rounded(0.6 * self.base[min(level + 1, self.levels) - 1])
            tokens = 3 + (level - 1) // 2 if level <= 6 else 5 + (level - 4) // 3
            yield {"stars": total - own // 8, "reward": [rounded(soft * factor) for factor in PRESTIGE_PRICES],
                   "tokens": [tokens, 2 * tokens, 3 * tokens]}

    def services(self):
        paid = {"Vending": 15, "Coffee": 15, "Restaurant": 20, "Parking": 20, "Bar": 25}
        kinds = {row["kind"] for row in self.objects}
        for kind, pays in paid.items():
            if kind not in kinds:
                continue
            row = {"kind": kind, "pays": pays * self.factor}
            row.update({"every": 15} if kind in ("Parking", "Bar") else {"chance": 0.3})
            yield row
        special = next((kind for kind in ("FireZone", "StoneGarden") if kind in kinds), "Pool")
        yield {"kind": special, "pays": 20 * self.factor, "chance": 0.3, "pack": 6}

    def document(self):
        f = self.factor
        kinds = list(dict.fromkeys(row["kind"] for row in self.objects))
        stars = {"Reception": [6, 6, 6], "Supplier": [6, 6, 6], "Restaurant": [10], "Waiter": [6, 6, 6, 6], "Parking": [8],
                 "Parker": [5], "Bar": [8], "Barman": [5], "Elevator": [10], "PoolCleaner": [5, 5], "Zone": [8],
                 "Room": [4, 5, 6], "Cleaner": [5, 5], "Vending": [6], "Coffee": [6]}
        special = next(kind for kind in kinds if kind not in stars)
        stars[special] = [10]
        place = next(kind for kind in kinds if kind not in stars)
        stars[place] = [4]
        return {
            "levels": list(self.level_rows(stars)),
            "prestige": {"scalers": [2.5, 4.5], "reward": 400 * f, "tokens": [30, 60]},
            "rooms": [
                {"level": 1, "rent": 10 * f, "tips": 2 * f}, {"level": 2, "rent": 18 * f, "tips": 4 * f},
                {"level": 3, "rent": 40 * f, "tips": 8 * f},
                {"level": 1, "rent": 10 * f, "tips": 2 * f, "isPremium": True},
                {"level": 2, "rent": 27 * f, "tips": 6 * f, "isPremium": True},
                {"level": 3, "rent": 60 * f, "tips": 12 * f, "isPremium": True},
            ],
            "services": list(self.services()),
            "wish": {"tips": 500 * f, "tokens": 3, "stars": 1, "pause": 240},
            "vipTips": 50 * f,
            "billValue": 8 * f,
            "stars": {**{kind: stars[kind] for kind in kinds}, "RoomRw": [4, 7, 9], "RoomHard": [4, 7, 9]},
            "passiveIncome": passive_income(kinds),
            "incomeUpgrades": income_upgrades(self.first_income),
            "cleaners": [{"speed": 4, "cleaning": 1}, {"speed": 4.6, "cleaning": 1.5}],
            "suppliers": [{"speed": 4, "items": 1, "crew": 1}, {"speed": 4, "items": 2, "crew": 2},
                          {"speed": 4.8, "items": 3, "crew": 2}],
            "waiters": [{"speed": 4, "items": 1, "crew": 1}, {"speed": 4, "items": 2, "crew": 2},
                        {"speed": 4.8, "items": 2, "crew": 2}, {"speed": 4.8, "items": 3, "crew": 3}],
            "objects": self.objects,
        }


def to_text(theme, document):
    """Each row of a table gets its own line, and everything else one line."""
    parts = []
    for name, value in document.items():
        if isinstance(value, list) and isinstance(value[0], dict):
            text = "[\n" + ",\n".join("    " + json.dumps(row) for row in value) + "\n  ]"
        else:
            text = json.dumps(value)
        note = ""
        if name == "objects":
            note = ("  // from: the hotel level from which each step can be bought; price: of each step at prestige 0, 1 and 2;\n"
                    "  // goods: what the player also has to bring for the first step, the same at every prestige.\n")
        parts.append(f'{note}  "{name}": {text}')
    return f"// {theme}. All money is in the hotel's own currency.\n{{\n" + ",\n".join(parts) + "\n}\n"
