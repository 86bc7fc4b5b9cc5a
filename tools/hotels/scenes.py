"""The scene of a hotel, with a line for each room, and the shell of its house, from its ground plan."""

import json
from math import ceil

from .table import FIRST_ROOM

BLOCK = 11.2  # metres: the width of a wing
DEPTH = 8  # metres: the depth of a wing
PASSAGE = 4
LOBBY = 14


class Cell:
    """One block of the ground plan, placed by the middle of its front edge."""

    def __init__(self, word, x, z, column, row):
        self.word, self.x, self.z, self.column, self.row = word, x, z, column, row
        self.is_wing = word.isdigit()
        # Bays lie towards the middle of the house.
        self.side = -1 if x > 0 else 1

    def at(self, x, z):
        return [round(self.x + self.side * x, 2), round(self.z + z, 2)]


class Lines:
    """Nodes as text, one a line."""

    def __init__(self, indent):
        self.indent, self.lines = indent, []

    def add(self, prefab, name, position, given=None, **fields):
        node = {"prefab": prefab, "name": name, "position": position}
        if given:
            node["with"] = given
        node.update({field: value for field, value in fields.items() if value})
        self.lines.append(self.indent + json.dumps(node))

    def raw(self, line):
        self.lines.append(self.indent + line if line else "")

    def text(self):
        """All nodes but the last end with a comma."""
        text = []
        for i, line in enumerate(self.lines):
            is_node = line.strip() and not line.strip().startswith("//")
            has_next = any(other.strip() and not other.strip().startswith("//") for other in self.lines[i + 1:])
            text.append(line + ("," if is_node and has_next else ""))
        return "\n".join(text)


class Plants:
    """Each plant is turned differently from its neighbours."""

    def __init__(self, hotel, lines):
        self.hotel, self.lines, self.count = hotel, lines, 0

    def add(self, kind, x, z):
        self.count += 1
        self.lines.add(f"{self.hotel}/Painted", f"Plant_{self.count}", [round(x, 2), round(z, 2)],
                       {"model": f"{self.hotel}/Plant_{kind}"}, rotation=self.count * 70 % 360)


def sold_after(plan, objects):
    """Maps the steps of objects to those of others that must be bought first, whatever the level of the hotel."""
    before = {}
    for zone in range(1, plan.zones + 1):
        wing = sorted((level, max(row["price"][0][:step + 1]), step, row["id"], row["kind"])
                      for row in objects if row["id"].startswith(f"Zone_{zone}.") and row["kind"] in ("Cleaner", "Room")
                      for step, level in enumerate(row["from"]))
        tag, room = [], []  # in its corridor one price tag comes after the other, beside what was just bought
        for _, _, step, id, kind in wing:
            if kind == "Room" and step == 0:
                room = [(id, step)]  # its tag lies inside the room
                continue
            if tag:
                before[id, step] = tag + room
            tag, room = [(id, step)], []
    # At the start one thing is for sale. It brings the others, and the camera shows those that lie far away.
    first, *rest = [id for id, _ in plan.opening]
    if {"Bar", "Restaurant"} <= set(rest):  # at the two ends of the lobby: one flight after the other
        before["Restaurant", 0] = [("Bar", 0)]
    for id in rest:
        if not id.startswith(first):
            before.setdefault((id, 1 if id == FIRST_ROOM else 0), [(first, 0)])
    return before


class House:
    def __init__(self, plan, objects):
        self.plan, self.ids = plan, {row["id"] for row in objects}
        self.before = sold_after(plan, objects)
        rows = [line.split() for line in reversed(plan.ground.split("\n")) if line.strip()]
        self.columns = max(len(row) for row in rows)
        self.width = self.columns * BLOCK
        self.rows = []  # cells of each row, or the middle of a passage
        z = LOBBY
        for row, words in enumerate(rows):
            if words == ["="]:
                self.rows.append(z + PASSAGE / 2)
                z += PASSAGE
                continue
            self.rows.append([Cell(word, self.column_x(i), z, i, row)
                              for i, word in enumerate(words)])
            z += DEPTH
        self.end = z
        self.special = next(cell for cell in self.cells() if cell.word == "S")
        if not self.wing(5):  # then zone 5 is the garden of the special room, and both have their tag in the same place
            self.before[plan.special.id, 0] = [("Zone_5", 0)]
        # Before the wall of the first room of the second wing, or beside the number of the only wing's first room.
        self.elevator = 7.6 if self.columns == 3 else 9.9

    def wing(self, number):
        return next((cell for cell in self.cells() if cell.word == str(number)), None)

    def column_x(self, column):
        return round((column - (self.columns - 1) / 2) * BLOCK, 2)

    def cells(self, test=lambda cell: True):
        return [cell for row in self.rows if isinstance(row, list) for cell in row if test(cell)]

    def given(self, **more):
        return {"hotel": self.plan.name, **more}

    # --- The shell: everything that stands there from the start ---

    def shell(self):
        lines = Lines("    ")
        lines.raw(json.dumps({"name": "Floor", "position": [0, self.end / 2],
                              "components": {"WalkableFloor": {"size": [self.width, self.end]}}}))
        lines.raw(json.dumps({"name": "Pavement", "position": [0, -1.9],
                              "components": {"WalkableFloor": {"size": [self.width, 4.2]}}}))
        half = self.width / 2  # nobody gets past the kerb, nor around a corner of the house
        lines.add("Things/Block", "Kerb", [0, -4.15], {"width": self.width, "depth": 0.3})
        lines.add("Things/Block", "LeftOfPavement", [-half, -2], {"width": 0.3, "depth": 4.4})
        lines.add("Things/Block", "RightOfPavement", [half, -2], {"width": 0.3, "depth": 4.4})
        for row in self.rows:
            if not isinstance(row, list):
                for column in range(self.columns):
                    lines.add("House/Passage", f"Passage_{row:g}_{column}",
                              [self.column_x(column), row], self.given())
        for column in range(self.columns):
            lines.add("House/LobbyPart", f"Lobby_{column}", [self.column_x(column), 0], self.given())
        self.add_blocks(lines)
        self.add_walls(lines)
        return (f"// {self.plan.theme}: the house without its furniture. Made by tools/plan_hotels.py.\n"
                "{\n  \"children\": [\n" + lines.text() + "\n  ]\n}\n")

    def add_blocks(self, lines):
        for cell in self.cells(lambda cell: cell.word != "."):
            if cell.is_wing:
                self.add_seats(lines, cell)
                storage = {"bay": "House/Storage", "plate": "House/TallRoomPlate"} if cell.word == "1" else {}
                lines.add("House/Wing", f"Wing_{cell.word}", [cell.x, cell.z], self.given(number=cell.word, **storage),
                          mirrored=cell.side < 0)
            elif cell.word == "D":
                lines.add("House/Hall", "Restaurant", [cell.x, cell.z], self.given())

    def add_seats(self, lines, cell):
        """Puts seats where a wing has no machine, or lacks a room."""
        id = f"Zone_{cell.word}"
        if self.has_seats(cell):
            lines.add("House/OwnLounge", f"Seats_{cell.word}", cell.at(3.6, 2.7), self.given(), change={"Table": {"active": False}})
        for room, place in ((2, (-3.6, 7.3)), (3, (3.6, 7.3))):
            if f"{id}.Room_{room:02}" not in self.ids:
                lines.add("House/OwnLounge", f"Seats_{cell.word}{room}", cell.at(*place), self.given())

    def neighbour(self, cell, columns, rows):
        column, row = cell.column + columns, cell.row + rows
        if row < 0:
            return "lobby"
        if row >= len(self.rows) or not 0 <= column < self.columns:
            return "."
        return self.rows[row][column].word if isinstance(self.rows[row], list) else "="

    def add_walls(self, lines):
        half = self.width / 2
        given = self.given
        for x, name in ((-half, "Left"), (half, "Right")):
            self.wall(lines, f"{name}Lobby", [x, LOBBY / 2], LOBBY, turned=True)
            for row in self.rows:
                if not isinstance(row, list):
                    self.wall(lines, f"{name}Wall_{row:g}", [x, row], PASSAGE, turned=True)
        for cell in self.cells():
            self.add_walls_of(lines, cell)
        doors = [(1.9, 5.5)] + ([(-8.2, -5.8)] if "Parking" in self.plan.others else [])
        x = -half
        for i, (begin, end) in enumerate(sorted(doors) + [(half, half)]):
            self.wall(lines, f"Front_{i}", [(x + begin) / 2, 0], round(begin - x, 2), model="house/WallLow")
            for side, post in ((x, "house/PostLow"), (begin, "house/PostLow")):
                model = "house/Corner" if abs(side) == half else post
                lines.add("House/Post", f"Post_{side:g}", [side, 0], given(model=model))
            x = end

    def wall(self, lines, name, position, length, turned=False, **given):
        lines.add("House/Wall", name, [round(number, 2) for number in position], self.given(length=length, **given),
                  rotation=90 if turned else 0)

    def add_walls_of(self, lines, cell):
        """The cell's left wall, its right one in the last column, and its back."""
        name, middle = f"{cell.row}{cell.column}", cell.z + DEPTH / 2
        back, front = self.neighbour(cell, 0, 1), self.neighbour(cell, 0, -1)
        if cell.word != "." or self.neighbour(cell, -1, 0) != ".":
            self.wall(lines, f"Left_{name}", [cell.x - BLOCK / 2, middle], DEPTH, turned=True)
        if cell.column == self.columns - 1 and (cell.word != "." or cell.row < len(self.rows) - 1):
            self.wall(lines, f"Right_{name}", [cell.x + BLOCK / 2, middle], DEPTH, turned=True)
        if cell.word == "S":  # what stands behind it shall be seen
            self.wall(lines, f"Back_{name}", [cell.x, cell.z + DEPTH], BLOCK, model="house/WallLow")
        elif cell.is_wing and back == "=":
            lines.add("House/WingEnd", f"Back_{name}", [cell.x, cell.z + DEPTH], self.given())
        elif cell.word != "." and back == ".":
            self.wall(lines, f"Back_{name}", [cell.x, cell.z + DEPTH], BLOCK, model="house/WallHigh")
        elif back == "=":
            self.wall(lines, f"Back_{name}", [cell.x, cell.z + DEPTH], BLOCK)

    # --- Around the house ---

    def grounds(self):
        """Ground on all sides, a path before the front, plants, and the landmark behind the last wall."""
        lines, hotel, half = Lines("    "), self.plan.name, self.width / 2
        margin = 30
        for name, x, z, width, depth in (("Left", -half - margin / 2, self.end / 2, margin, self.end + 2 * margin),
                                         ("Right", half + margin / 2, self.end / 2, margin, self.end + 2 * margin),
                                         ("Back", 0, self.end + margin / 2, self.width, margin),
                                         ("Front", 0, -margin / 2, self.width, margin)):
            self.ground(lines, f"Ground_{name}", [x, z], width, depth)
        for i in range(12 if self.columns == 3 else 9):
            self.painted(lines, f"Path_{i + 1}", f"{hotel}/Path",
                         [round((i - (11 if self.columns == 3 else 8) / 2) * 3.2, 2), -2.1])
        if "Parking" in self.plan.others:
            self.painted(lines, "Road", "house/Road", [0, 0])
        plants = Plants(hotel, lines)
        for side in (-1, 1):
            for i in range(int(self.end / 5.2) + 2):
                plants.add(2, side * (half + 1.1), 1.5 + 5.2 * i)
                plants.add(1, side * (half + 2.9), 4.1 + 5.2 * i)
        if "Parking" not in self.plan.others:
            for i in range(int(self.width / 4.4)):
                plants.add(1 + i % 2, -half + 2.2 + 4.4 * i, -5.4)
        self.add_gardens(lines, plants)
        return (f"// {self.plan.theme}: what lies around it. Made by tools/plan_hotels.py.\n"
                "{\n  \"children\": [\n" + lines.text() + "\n  ]\n}\n")

    def add_gardens(self, lines, plants):
        """The landmark stands behind the special room."""
        x, z = self.special.x, self.special.z + DEPTH
        self.painted(lines, "Landmark", f"{self.plan.name}/Landmark", [x, round(z + 1.6, 2)])
        for cell in self.cells(lambda cell: cell.word == "."):
            self.ground(lines, f"Garden_{cell.row}{cell.column}", [cell.x, cell.z + DEPTH / 2], BLOCK, DEPTH)
            for dx, dz, kind in ((-3.9, 2.2, 1), (3.9, 2.4, 1), (-2.4, 5.4, 2), (2.2, 5.8, 2), (-4, 6.6, 2), (4, 6.4, 2)):
                plants.add(kind, cell.x + dx, cell.z + dz)
        for i in range(int(self.width / 5)):
            plants.add(1 + i % 2, -self.width / 2 + 2.5 + 5 * i, self.end + 5)

    def ground(self, lines, name, position, width, depth):
        """The scale is rounded up, or the sky would show between two pieces of ground."""
        scale = [ceil(round(length / 60 * 10000, 3)) / 10000 for length in (width, depth)]
        self.painted(lines, name, "house/Ground", position, scale=[scale[0], 1, scale[1]])

    def painted(self, lines, name, model, position, **fields):
        lines.add(f"{self.plan.name}/Painted", name, position, {"model": model}, **fields)

    # --- The scene ---

    def scene(self):
        plan, lines = self.plan, Lines("  ")
        hotel = {"id": plan.name, "spawnPlayerPosition": "PlayerStart", "mainEntrance": "Entrance",
                 "tutorialEntrance": "FirstEntrance", "worldCamera": "Camera", "roomUpgradeCamera": "RoomCamera",
                 "visualUnlockHandler": "Shows", "customersController": "Customers", "reseption": "Reception",
                 "cleanerManager": "Cleaning", "storages": ["Storage"], "supplyManager": "Supply",
                 "customizerAssetRef": f"{plan.name}/Designs"}
        if "Parking" in plan.others:
            hotel["parking"] = "Parking"
        if "Bar" in plan.others:
            hotel["bar"] = "Bar"
        if plan.dishes:
            hotel["restaurant"] = "Restaurant"
        if plan.has_elevator:
            hotel["elevator"] = "Elevator"
        hotel["firezone" if plan.special.kind == "FireZone" else "pool"] = "RestPlaces"
        lines.raw("// Cameras, places, staff and guests")
        lines.raw(json.dumps({"prefab": "Hotel/Basics", "name": "Basics", "with": {"hotel": plan.name}}))
        places = {"firstUnlockRoom": "Zone_1/Inside/Room_01"}
        lines.raw(json.dumps({"name": "Lessons", "components": {"TutorialHotelRootsHelper": places}}))
        lines.raw("")
        lines.raw("// The house, and what was made for it by hand")
        for prefab in ("Shell", "Lobby", "Grounds"):
            lines.raw(json.dumps({"prefab": f"{plan.name}/{prefab}"}))
        lines.raw("")
        self.add_services(lines)
        lines.raw("")
        lines.raw("// A wing opens as a whole; a room is one line.")
        for number in range(1, plan.zones + 1):
            self.add_zone(lines, number, self.wing(number))
        return (f"// {plan.theme}. Made by tools/plan_hotels.py.\n"
                "{\"nodes\": [{\"name\": \"Hotel\", \"components\": {\n  \"GameSession\": {},\n"
                f"  \"Hotel\": {json.dumps(hotel)}\n}}, \"children\": [\n" + lines.text() + "\n]}]}\n")

    def limits(self, id):
        wing = id.rpartition(".")[0] + "."  # objects in the same wing are found by their names alone
        levels = [{"level": step, "condition": {"kind": "ObjectLevel", "level": last + 1,
                                                "target": other.removeprefix(wing).replace(".", "/Inside/")}}
                  for (own, step), others in sorted(self.before.items()) if own == id for other, last in others]
        return {"UpgradeLimiter": {"levels": levels}} if levels else {}

    def add_services(self, lines):
        """What the whole hotel shares. The storage room lies in the bay of the first wing."""
        plan = self.plan
        first = self.wing(1)
        lines.raw("// What the whole hotel shares")
        lines.add("Hotel/Reception", "Reception", [-3.6, 8.2], self.given(),
                  components=self.limits("Lobby.Reception"))
        store = first.at(3.6, 2)
        bin = [round(first.side * (store[0] - self.elevator + 1.9), 2), -2.55]  # in the corner beside the elevator
        lines.add("Hotel/Store", "Storage", store, self.given(
            goods=plan.machines.item, special=plan.special.item, wish=plan.wish, bin=bin), mirrored=first.side > 0)
        if "Bar" in plan.others:
            lines.add("Hotel/Bar", "Bar", [self.width / 2 - 2.4, 6.9], self.given(),
                      components=self.limits("Bar"))
        if "Parking" in plan.others:
            lines.add("Hotel/ParkingLot", "Parking", [0, 0], self.given(), components=self.limits("Parking"))
        if plan.has_elevator:
            lines.add("Hotel/Elevator", "Elevator", [self.elevator, 13.3], self.given())
        if plan.dishes:
            hall = next(cell for cell in self.cells() if cell.word == "D")
            lines.add("Hotel/Restaurant", "Restaurant", [hall.x, hall.z + DEPTH / 2],
                      self.given(dish1=plan.dishes[0], dish2=plan.dishes[-1]),
                      components=self.limits("Restaurant"))
        lines.add(f"{plan.name}/RestPlaces", "RestPlaces", [self.special.x, self.special.z + DEPTH / 2],
                  components=self.limits(plan.special.id))

    def add_zone(self, lines, number, cell):
        id = f"Zone_{number}"
        inside = Lines("    ")
        if cell:
            self.add_rooms(inside, id, cell)
        place = cell or self.special
        tag = place.z - (0.3 if cell else 0.6)  # before its curtain; in a corridor the last tags of the wing below are near
        node = {"prefab": "Hotel/Zone", "name": id, "with": self.given(
            id=id, at=[place.x, 0, round(tag, 2)], rope=[place.x, 0, round(tag + 1.25, 2)])}
        if not inside.lines:
            return lines.raw(json.dumps(node))
        closed = Lines("    ")
        for room in inside.lines[:3] if number > 1 else []:
            room = json.loads(room)
            closed.add("Rooms/Works", room["name"], room["position"], mirrored=room.get("mirrored"))
        if closed.lines and self.neighbour(cell, 0, 1) == "=":
            closed.add("House/Solid", "RopeBehind", cell.at(0, DEPTH - 0.4),
                       self.given(model="signs/RopeBarrier", width=3.2, depth=0.4))
        text = json.dumps(node)[:-1] + ', "change": {"Inside": {"children": [\n' + inside.text() + "\n  ]}"
        if closed.lines:
            text += ', "Closed": {"children": [\n' + closed.text() + "\n  ]}"
        lines.raw(text + "}}")

    def add_rooms(self, lines, id, cell):
        isMirrored = cell.side < 0
        for room, (x, z) in enumerate(((-3.6, 2), (-3.6, 6), (3.6, 6)), 1):
            if f"{id}.Room_{room:02}" in self.ids:
                lines.add("Hotel/OwnRoom", f"Room_{room:02}", cell.at(x, z), self.given(id=f"{id}.Room_{room:02}"),
                          mirrored=isMirrored != (room == 3), components=self.limits(f"{id}.Room_{room:02}"))
        machines = self.plan.machines
        if f"{id}.{machines.word}" in self.ids:
            given = self.given(id=f"{id}.{machines.word}", item=machines.item)
            if machines.kind == "Coffee":
                given.update(kind="Coffee", holder="CoffeeMachine")
            lines.add("Hotel/Machine", machines.word, cell.at(3.6, 2), given, mirrored=not isMirrored)
        lines.add("Hotel/CleanerPost", "Cleaner", cell.at(1.2, 2.5),
                  {"id": f"{id}.Cleaner", "worker": f"{self.plan.name}/Cleaner"}, mirrored=not isMirrored,
                  components=self.limits(f"{id}.Cleaner"))
        place = self.offer_place(cell)
        if place:
            lines.add("Offers/Place", "Offer", place)

    def has_seats(self, cell):
        """Whether its bay has seats, for want of a machine."""
        return cell.word != "1" and f"Zone_{cell.word}.{self.plan.machines.word}" not in self.ids

    def offer_place(self, cell):
        """Money or a vehicle may wait before the seats of a wing, or in the blind end of the passage that leads to it."""
        if self.has_seats(cell):
            return cell.at(3.6, 1.5)
        below = self.rows[cell.row - 1] if cell.row else None
        if not isinstance(below, float) or abs(cell.x) + BLOCK / 2 < self.width / 2 - 0.1:
            return None
        return [round(cell.x + (1 if cell.x > 0 else -1) * (BLOCK / 2 - 1.5), 2), below]

    def worker(self, kind):
        return json.dumps({"prefab": f"Hotel/Staff/{kind}", "with": {"hotel": self.plan.name}}) + "\n"

    # --- How it looks at its levels ---

    def designs(self):
        icon = "Icons/Room"
        sets = []
        for runner, edge, cloth in self.plan.looks:
            sets.append("  " + json.dumps({"designIcon": icon, "items": [
                {"type": "Carpet", "models": ["house/Corridor", "house/PassagePart"], "colors": {"runner": runner, "edge": edge}},
                {"type": "Carpet", "models": ["house/CarpetQueue"], "colors": {"carpet": runner}},
                {"type": "Sofa", "models": ["house/Sofa", "house/RoundSofa"], "colors": {"cloth": cloth, "pillow": "sun"}},
            ]}))
        own = {"floor": self.plan.floor[0], "floor2": self.plan.floor[1]}
        return (f"// {self.plan.theme}: its look at each level. Levels past the last set keep that one. "
                "Made by tools/plan_hotels.py.\n"
                f"{{\"prefab\": \"House/Designs\", \"with\": {json.dumps(own)}, "
                "\"components\": {\"Customizator\": {\"customizationSetByLevel\": [\n" + ",\n".join(sets) + "\n]}}}\n")

    # --- Signs on the floor ---

    def signposts(self):
        """Ways run through the corridors of wings and along the lobby and the passages."""
        return (f"// {self.plan.theme}: the ways that the signs at its crossings show. Made by tools/plan_hotels.py.\n"
                "{\"nodes\": [\n" + ",\n".join("  " + json.dumps(node) for node in Ways(self).nodes) + "\n]}\n")


class Ways:
    """Nodes and their neighbours. The signs of a passage come with the special room behind it; where there is none, nobody
    needs any."""

    def __init__(self, house):
        self.house, self.plan, self.nodes = house, house.plan, []
        self.below = [None] * house.columns  # the last node of each column
        self.add_lobby()
        for row in house.rows:
            if isinstance(row, list):
                self.add_wings(row)
            else:
                self.add_crossings(row)

    def add(self, id, x, z, **fields):
        self.nodes.append({"id": id, "position": [round(x, 2), round(z, 2)], **{name: value for name, value in fields.items() if value}})
        return id

    def add_lobby(self):
        """The ways along the back of the lobby, from left to right."""
        house, plan = self.house, self.plan
        ways = [(house.column_x(column), f"Lobby_{column}", {"linkedZone": "Zone_4", "trackNavigation": True})
                for column in range(house.columns)]
        doors = [(house.wing(1).at(3.6, 0)[0], "Store", {"linkedZone": "Zone_1", "marker": "signs/IconBox"})]
        if plan.has_elevator:
            doors.append((house.elevator, "Elevator",
                          {"linkedZone": "Elevator", "marker": "signs/IconElevator"}))
        last = None
        for x, id, fields in sorted(ways + [(x, f"Before_{id}", {}) for x, id, _ in doors]):
            last = self.add(id, x, 12, left=last, **fields)
        for x, id, fields in doors:
            self.add(id, x, 13, bottom=f"Before_{id}", **fields)
        self.below = [f"Lobby_{column}" for column in range(house.columns)]
        first = self.below[(house.columns - 1) // 2]
        self.add("Reception", -3.6, 9, marker="signs/IconBell", top=first)
        if "Parking" in plan.others:
            self.add("Parking", -7.2, -2, linkedZone="Parking", marker="signs/IconCar", top="Reception")
        if "Bar" in plan.others:
            self.add("Bar", house.width / 2 - 2.4, 8, linkedZone="Bar", marker="signs/IconCup", top=self.below[-1])

    def add_wings(self, cells):
        for cell in cells:
            below = self.below[cell.column]
            self.below[cell.column] = None
            if cell.word == "S":
                self.add("Rest", cell.x, cell.z + 1, linkedZone=self.plan.special.id, marker="signs/IconRest" if self.plan.special.kind == "Pool" else f"items/{self.plan.special.item}", bottom=below)
            elif cell.word == "D":
                self.add("Restaurant", cell.x, cell.z + 1, linkedZone="Restaurant", marker="signs/IconDish", bottom=below)
            elif cell.is_wing:
                self.below[cell.column] = self.add(f"Wing_{cell.word}", cell.x, cell.z + 4, linkedZone=f"Zone_{cell.word}", bottom=below)

    def add_crossings(self, z):
        above = self.house.rows[self.house.rows.index(z) + 1]
        has_signs = self.house.special in above
        opener = self.plan.special.id if has_signs else f"Zone_{min(int(cell.word) for cell in above if cell.is_wing)}"
        last = None
        for column in range(self.house.columns):
            last = self.add(f"Crossing_{z:g}_{column}", self.house.column_x(column), z, linkedZone=opener,
                            trackNavigation=has_signs, left=last, bottom=self.below[column])
            self.below[column] = last
