#!/usr/bin/env python3
"""A child lives with the app for several days. Each morning shows what is true by then, without a touch."""
import json
import unittest
from datetime import date, timedelta

from running import FIRST_START, Service, WholeAppTest, sign_in_by_code

MILA, THEO, HOMEWORK = "11", "12", "14"
MILAS_GOAL = 600  # seconds a day
WEEK = [date(2026, 3, 11) + timedelta(number) for number in range(8)]
FIRST_CELL = 5  # of March in the calendar, whose weeks begin with Monday


def answer(call, result):
    return {"call": "GET mobile/" + call, "times": -1, "body": {"result": result}}


class MorningsTest(WholeAppTest):
    def begin_day(self, date, *rules, promotion=None, **options):
        """The service goes on with what it has kept, its address too, and with this promotion for children or none."""
        self.service.end()
        self.service = Service(self.folder, "--time", date)
        self.addCleanup(self.service.end)
        self.service.set_rules(*rules, answer("config", self.configure(promotion)))
        return self.start(options=("--time", date), **options)

    def configure(self, promotion):
        settings = self.service.get("api/mobile/config?locale=en")["result"]["list"]
        rows = [row for row in settings if row["key"] != "promo"]
        if promotion:
            promo = {"title": promotion, "start": "2026-01-01T00:00:00Z", "end": "2027-01-01T00:00:00Z", "condition": "Child"}
            promos = [promo, {**promo, "checkOn": ["Search"]}]
            rows.append({"id": 99, "key": "promo", "value": json.dumps({"promos": promos})})
        return {"list": rows, "count": len(rows)}

    def change_overnight(self, change):
        store = self.service.store()
        change(store["kept"][THEO])
        self.service.end()
        self.service.file.write_text(json.dumps(store))

    def look(self, app):
        """The promotion, the number on the bell, the cards that wait, and the first cover, soon after the start."""
        app.do("frames 12 0.25")
        promotion = None
        if app.get("LibraryPopupPromo", "active") == "true":
            promotion = app.get("LibraryPopupPromo/Sheet/Frame/TitleRow/WindowTitle", "text")
            app.do("tap LibraryPopupPromo/Sheet/Frame/Close")
        app.do("until 20 Canvas/Welcome active true\nuntil 20 Canvas/Welcome active false\nframes 8 0.25")
        self.assertEqual(app.get("Navigator", "activeScreen"), "Library")
        return promotion, int(app.get("Bell/Count/Number", "text")), int(app.get("Popups", "openCards")), app.get("Band/Title", "text")

    def count_readings(self, book):
        return [reading["bookId"] for reading in self.service.store()["kept"][THEO]["readings"]].count(book)

    def test_each_shows_the_present_state(self):
        app = self.begin_day("2026-03-10T16:00:00Z", promotion="Read outside")
        app.do(FIRST_START + sign_in_by_code("THEO07"))
        promotion, bell, cards, cover = self.look(app)
        self.assertEqual((promotion, cover), ("Read outside", "The Other Sock"))
        app.quit()

        def give_homework(theo):
            theo["hiddenBooks"] = [11]
            theo["notifications"].append({**theo["notifications"][-1], "id": 5000, "link": f"book://{HOMEWORK}?exp=2099-01-05",
                                          "createdAt": "2026-03-11T06:00:00Z"})

        self.change_overnight(give_homework)
        app = self.begin_day("2026-03-11T07:00:00Z")
        second_day = (None, bell + 1, cards + 1, "Harbour Street")
        self.assertEqual(self.look(app), second_day)
        readings = self.count_readings(HOMEWORK)
        app.do(f"screen BookDetails BookDetails.bookId={HOMEWORK}\nrun 0.5\ntap Actions/Read\nuntil 60 OpenBook isPlaying true\n"
               "frames 12 0.25\ncall OpenBook ShowNextPage\nframes 12 0.25")
        app.quit()  # inside the book

        app = self.begin_day("2026-03-12T07:00:00Z", promotion="Never heard of", before="device network false")
        self.assertEqual(self.look(app), second_day)
        begun = json.loads(app.do("query ShelfContinue")[0])["list"]
        self.assertIn(HOMEWORK, [book["id"] for book in begun])
        app.quit()

        self.change_overnight(lambda theo: theo.update(hiddenBooks=[]))
        app = self.begin_day("2026-03-13T07:00:00Z", promotion="Rainy days")
        self.assertEqual(self.look(app), ("Rainy days", bell + 1, cards + 1, "The Other Sock"))
        app.do("tap SearchButton\nuntil 2 LibraryPopupPromo active true")
        app.do("frames 260 0.25")
        app.quit()
        self.assertEqual(self.count_readings(HOMEWORK), readings + 1)

        published = answer("v2/books", {"list": [{"id": 77, "title": "Brand New", "type": "book"}], "count": 1})
        app = self.begin_day("2026-03-14T07:00:00Z", answer("books/latestUpdate", "2099-01-01T00:00:00Z"), published,
                             link="lirrareading://book/77")
        app.do("until 15 Navigator activeScreen BookDetails")
        self.assertEqual(app.get("BookTitle", "text"), "Brand New")
        app.quit()

        app = self.begin_day("2026-03-15T07:00:00Z", {"call": "*", "wait": 60, "times": -1}, before="hurry 0")
        app.do("until 10 Navigator activeScreen Library")
        app.kill()

        raised = answer("config", {"list": [{"id": 1, "key": "min_android_version", "value": "99.0"}], "count": 1})
        app = self.begin_day("2026-03-16T07:00:00Z", raised)
        app.do("until 10 Update active true")

    def read_to_the_goal(self, app, book):
        """On a page with a game, where the time runs on."""
        app.do(f"screen BookDetails BookDetails.bookId={book}\nrun 0.5\ntap Actions/Read\nuntil 60 OpenBook isPlaying true\n"
               "call OpenBook LoadPage 1\nuntil 60 GameInfoWindow active true\nrun 1\ntap Begin\n"
               f"frames {MILAS_GOAL * 4 + 200} 0.25\ncall OpenBook BookEnd false\nrun 2")

    def see_dashboard(self, app):
        """The figures, and how full the days of the week are."""
        figures = json.loads(app.do("query DashboardActiveStatistics")[0])
        names = ("todayReadTimePlain", "totalReadTime", "currentStreakLabel", "longestStreakLabel", "thisWeekTokenCount",
                 "lastWeekTokenCount", "totalTokenCount", "totalBadges")
        return [figures[name] for name in names], [float(app.get(f"Day#{FIRST_CELL + day.day + 1}", "fill")) for day in WEEK]

    def count(self, today):
        """The same by hand, from all that the service has got."""
        mila = self.service.store()["kept"][MILA]
        times = {}
        for reading in mila["readings"]:
            day = date.fromisoformat(reading["startedAt"][:10])
            if day <= today:
                times[day] = times.get(day, 0) + reading["duration"]
        streak = longest = 0
        day = min(times)
        while day <= today:
            if times.get(day, 0) >= MILAS_GOAL:
                streak += 1
            elif day < today:
                streak = 0
            longest = max(longest, streak)
            day += timedelta(1)
        rewards = [reward | {"day": date.fromisoformat(reward["day"])} for reward in mila["rewards"]]
        monday = today - timedelta(today.weekday())

        def coins(first, end):
            return sum(reward["points"] for reward in rewards if first <= reward["day"] < end)

        def days(number):
            return f"{number} day" + "s" * (number != 1)

        minutes = round(sum(times.values()) / 60)
        figures = [str(round(times.get(today, 0) / 60)), f"{minutes // 60} h {minutes % 60} m", days(streak), days(longest),
                   f"{coins(monday, today + timedelta(1))} coins", str(coins(monday - timedelta(7), monday)),
                   str(coins(date.min, today + timedelta(1))),
                   str(sum("book" in reward and reward["day"] <= today for reward in rewards))]
        return figures, [min(times.get(day, 0) / MILAS_GOAL, 1) for day in WEEK]

    def test_a_week_without_a_connection_counts_day_by_day(self):
        app = self.begin_day("2026-03-10T16:00:00Z")
        app.do(FIRST_START + sign_in_by_code("MILA04"))
        for book in 14, 20:
            app.do(f"screen BookDetails BookDetails.bookId={book}\nrun 0.5\ntap Actions/Read\nuntil 60 OpenBook isPlaying true\n"
                   "call OpenBook BookEnd false\nrun 2")
        self.read_to_the_goal(app, 20)
        app.quit()

        seen = {}
        for day in WEEK:
            app = self.begin_day(f"{day}T16:00:00Z", before="device network false")
            app.do("until 20 Library active true\nrun 1")
            self.read_to_the_goal(app, 20)
            if day == date(2026, 3, 14):
                app.do("screen BookDetails BookDetails.bookId=14\nrun 0.5\ntap Actions/Read\n"
                       "until 400 Navigator activeScreen BookRewards")
            app.do("screen Dashboard 0\nrun 2")
            seen[day] = self.see_dashboard(app)
            if day != WEEK[-1]:
                app.quit()

        app.do("device network true")
        for _ in range(100):
            app.do("frames 3")
            self.assertEqual(self.see_dashboard(app), seen[day])
        app.quit()
        for day, figures in seen.items():
            self.assertEqual(figures, self.count(day), day)


unittest.main()
