"""The game as people play it: in a window, with its sound, on a Korean desktop, until the system asks it to end."""
import os
import pathlib
import subprocess
import sys
import tempfile
import time

SECONDS_TO_START, SECONDS_TO_END = 300, 60

with tempfile.TemporaryDirectory() as folder:
    log, texts, sound = (pathlib.Path(folder, name) for name in ('files/client.log', 'files/TBL/KO', 'heard.wav'))
    speaker = pathlib.Path(folder, 'speaker.conf')
    speaker.write_text(f'[wave]\nfile = {sound}\n')
    desktop = {'SDL_VIDEODRIVER': 'offscreen', 'ALSOFT_DRIVERS': 'wave', 'ALSOFT_CONF': str(speaker),
               'LC_ALL': 'ko_KR.UTF-8'}

    def said():
        return log.read_text() if log.exists() else ''

    missing = {
        'the title': lambda: 'Touch to start' in said(),
        'Korean texts': texts.exists,
        'sound': lambda: sound.exists() and any(sound.read_bytes()[100:]),
    }
    game = subprocess.Popen([sys.argv[1], '--data', folder], env=os.environ | desktop)
    try:
        end = time.monotonic() + SECONDS_TO_START
        while missing and game.poll() is None and time.monotonic() < end:
            time.sleep(0.2)
            missing = {what: stands for what, stands in missing.items() if not stands()}
        game.terminate()
        status = game.wait(SECONDS_TO_END)
    finally:
        game.kill()
    if missing or status or 'Except.' in said():
        sys.exit(f'{said()}\nThe game ended with {status}; missing: {", ".join(missing) or "nothing"}')
