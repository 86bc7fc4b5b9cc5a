#!/usr/bin/env python3
"""Makes the hotels after the first one from the table in tools/hotels/table.py: their prices
(content/hotels/NAME/config/Balance.json), their scenes, looks and signposts, and the shells and grounds of their houses.

To change the prices of a whole hotel, change its curve there, which has one number for each level, and run this again.
What was changed by hand in those files is lost then; the lobbies and special rooms are made by hand and never touched,
nor is Hotel_1.

Run `build/ways` afterwards: it finds anew where creatures may run in the hotels.
"""

from pathlib import Path

from hotels.prices import Balance, to_text
from hotels.scenes import House
from hotels.table import HOTELS


def write(path, text):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(text, encoding="utf-8")


if __name__ == "__main__":
    content = Path(__file__).resolve().parent.parent / "content" / "hotels"
    for plan in HOTELS:
        balance = Balance(plan)
        house = House(plan, balance.objects)
        folder = content / plan.name
        write(folder / "config" / "Balance.json", to_text(plan.theme, balance.document()))
        write(folder / "Scene.json", house.scene())
        write(folder / "prefabs" / "Shell.json", house.shell())
        write(folder / "prefabs" / "Grounds.json", house.grounds())
        for worker in ("Cleaner", "Keeper", "Waiter"):
            write(folder / "prefabs" / f"{worker}.json", house.worker(worker))
        write(folder / "prefabs" / "Designs.json", house.designs())
        write(folder / "config" / "Signposts.json", house.signposts())
        print(f"{plan.name}: {len(balance.objects)} objects")
