#!/usr/bin/env python3
"""The program as the system meets it: what starts, beside what, on which data, and how it ends."""
import os
import signal
import subprocess
import time
import unittest

from running import BUILD, WholeAppTest

EMPTY_BOOK = {"book.xml": "<book><pages><page><layers/></page></pages></book>", "resources.xml": "<resources><list/></resources>"}


class ProcessTest(WholeAppTest):
    def setUp(self):
        super().setUp()
        self.data = self.folder / "picture-books"
        self.environment = os.environ | {
            "XDG_DATA_HOME": str(self.folder), "READER_SERVICE": self.service.address, "SDL_VIDEODRIVER": "offscreen",
            "SDL_AUDIODRIVER": "dummy", "DBUS_SESSION_BUS_ADDRESS": "disabled:"}

    def begin(self, *words):
        with self.log.open("w") as log:
            app = subprocess.Popen([BUILD / "reader", *words], stderr=log, env=self.environment,
                                   preexec_fn=lambda: signal.signal(signal.SIGHUP, signal.SIG_DFL))  # nohup ignores it
        self.addCleanup(app.wait)
        self.addCleanup(app.kill)
        return app

    def write_book(self):
        book = self.folder / "book"
        book.mkdir(exist_ok=True)
        for name, text in EMPTY_BOOK.items():
            (book / name).write_text(text)
        return book

    def wait_until(self, is_reached):
        for _ in range(2000):
            if is_reached():
                return
            time.sleep(0.05)
        self.fail("Nothing happens:\n" + self.log.read_text(errors="replace")[-2500:])

    def wait_for(self, text):
        self.wait_until(lambda: text in self.log.read_text(errors="replace"))

    def end(self, app, by):
        app.send_signal(by)
        return app.wait()

    def test_one_run_at_a_time_has_the_data(self):
        self.data.mkdir(mode=0o755)
        both = [self.begin(), self.begin()]
        self.wait_until(lambda: any(app.poll() for app in both))
        refused, winner = sorted(both, key=lambda app: app.poll() is None)
        self.assertEqual((refused.poll(), winner.poll()), (1, None))
        self.assertEqual(self.data.stat().st_mode & 0o777, 0o700)

        self.end(winner, signal.SIGKILL)
        after = self.begin()
        self.wait_for("DEEPLINK INITIALIZED")
        self.assertEqual(self.end(after, signal.SIGHUP), 0)
        self.assertIn('"applicationSuccessfulQuit": 1', (self.data / "preferences.json").read_text())

    def test_nothing_is_lost_when_the_display_goes_first(self):
        display = subprocess.Popen(["Xvfb", "-displayfd", "1"], stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, text=True)
        self.addCleanup(display.communicate)
        self.addCleanup(display.kill)
        self.environment |= {"SDL_VIDEODRIVER": "x11", "DISPLAY": ":" + display.stdout.readline().strip()}
        app = self.begin()
        self.wait_for("DEEPLINK INITIALIZED")
        display.kill()
        self.assertEqual(app.wait(), 1)
        self.assertIn('"applicationSuccessfulQuit": 1', (self.data / "preferences.json").read_text())

    def test_a_book_by_itself_touches_nothing_of_the_users(self):
        (self.folder / "book").mkdir()
        for words in [self.folder / "book"], ["--scene", "nowhere"]:
            self.assertEqual(self.begin(*words).wait(100), 2)
        book = self.write_book()
        for words in [book], ["--scene", "app"]:
            app = self.begin(*words)
            self.wait_for("File not found ConfigData Table")
            time.sleep(2)  # in which the app would ask for its tables
            self.assertEqual(self.end(app, signal.SIGTERM), 0)
        self.assertFalse(self.data.exists())
        self.assertEqual(self.service.sent(), [])

    def test_a_book_without_a_temporary_folder_says_why(self):
        self.environment["TMPDIR"] = str(self.folder / "none")
        self.assertEqual(self.begin(self.write_book()).wait(100), 1)
        self.assertIn("set TMPDIR", self.log.read_text())

    def test_it_outlives_whoever_reads_its_messages(self):
        with subprocess.Popen([BUILD / "reader", self.write_book()], stderr=subprocess.PIPE, env=self.environment) as app:
            self.assertIn(b"DEEPLINK INITIALIZED\n", app.stderr)
            app.stderr.close()
            self.assertEqual(self.end(app, signal.SIGTERM), 0)

    def test_the_stand_in_names_a_port_that_is_taken(self):
        port = self.service.address.rstrip("/").rpartition(":")[2]
        command = [BUILD / "service/service", "--port", port, "--file", self.folder / "other.json"]
        second = subprocess.run(command, capture_output=True, text=True, timeout=100)
        self.assertEqual((second.returncode, second.stderr), (1, f"service: another program has the port {port}\n"))

    def test_a_link_without_slashes_is_a_link(self):
        app = self.begin("lirrareading:?ssoId=classera&clientToken=demo-pupil")
        self.wait_for("STARTED BY DEEPLINK URL: lirrareading:\n")
        self.end(app, signal.SIGTERM)
        self.assertEqual([file for file in self.data.iterdir() if b"demo-pupil" in file.read_bytes()], [])


unittest.main()
