"""The whole app, and a service that outlives it. BUILD names the folder of both programs."""
import json
import os
import subprocess
import tempfile
import unittest
import urllib.request
from pathlib import Path

BUILD = Path(os.environ.get("BUILD", "build/sanitize"))

FIRST_START = """
tap AcceptPolicy/Box
tap AcceptTerms/Box
tap Confirm
until 60 Navigator activeScreen LanguageSelectorScreen
run 0.3
tap Languages/Language/Look/English
until 60 Navigator activeScreen Login
"""


def sign_in_by_code(code):
    return f"screen Login\ntap ByCode\ntap AccessCode\ntype {code}\nkey Enter\nuntil 60 Navigator activeScreen Library\n"


def sign_in_by_password(name, password):
    return f"screen Login\ntap UserName\ntype {name}\nkey Tab\ntype {password}\ntap Accept/Box\ntap Submit\n"


class Service:
    def __init__(self, folder, *options):
        self.file = folder / "service.json"
        self.process = subprocess.Popen([BUILD / "service/service", "--port", "0", "--control", "--file", self.file, *options],
                                        stdout=subprocess.PIPE, stderr=subprocess.DEVNULL, text=True)
        self.address = self.process.stdout.readline().strip()

    def end(self):
        with self.process:
            self.process.kill()

    def set_rules(self, *rules):
        self._ask("PUT", "control/rules", json.dumps(rules).encode())

    def sent(self):
        return self.get("control/sent")

    def get(self, path):
        return json.loads(self._ask("GET", path))

    def store(self):
        return json.loads(self.file.read_text()) if self.file.exists() else {}

    def _ask(self, method, path, body=None):
        request = urllib.request.Request(self.address + path, body, {"Content-Type": "application/json"}, method=method)
        with urllib.request.build_opener(urllib.request.ProxyHandler({})).open(request) as answer:
            return answer.read()


class App:
    """One run of the driver, which is told its script piece by piece."""

    def __init__(self, service, data, log, link="", options=(), before=""):
        self.log = log
        environment = os.environ | {"READER_SERVICE": service.address, "DBUS_SESSION_BUS_ADDRESS": "disabled:"}
        with log.open("a") as errors:
            self.process = subprocess.Popen([BUILD / "drive", "--strict", "--size", "1024x768", "--data", data, *options, "-"],
                                            stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=errors, text=True,
                                            env=environment)
        self.do(f"hurry 10\n{before}\nstart {link}")

    def begin(self, script):
        """Returns while the script runs."""
        self.process.stdin.write(script + "\n")
        self.process.stdin.flush()

    def read_up_to(self, mark):
        lines = []
        while (line := self.process.stdout.readline()) != mark + "\n":
            if not line:
                raise AssertionError("The app has ended:\n" + self.log.read_text(errors="replace")[-2500:])
            lines.append(line.strip())
        return lines

    def do(self, script):
        """Returns what the script has printed."""
        self.begin(script + "\necho done")
        return self.read_up_to("done")

    def get(self, target, field):
        return self.do(f"get {target} {field}")[0]

    def kill(self):
        """Returns what it had printed until then."""
        self.process.kill()
        with self.process:
            return self.process.stdout.read().splitlines()

    def quit(self):
        self.do("quit")
        self.process.communicate()
        assert self.process.returncode == 0, self.log.read_text(errors="replace")[-2500:]


class WholeAppTest(unittest.TestCase):
    def setUp(self):
        self.folder = Path(self.enterContext(tempfile.TemporaryDirectory()))
        self.data = self.folder / "data"
        self.log = self.folder / "standard-error"
        self.service = Service(self.folder)
        self.addCleanup(self.service.end)

    def start(self, link="", **options):
        app = App(self.service, self.data, self.log, link, **options)
        self.addCleanup(lambda: app.process.stdout.closed or app.kill())
        return app
