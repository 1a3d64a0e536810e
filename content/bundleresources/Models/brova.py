"""Brova, a little sun in a violet coat, with a daisy on the back."""
import os
import sys
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from figure import *

GLOW = mix("sun", "coral", 0.35)


def head():
    ball = blob([(0, 1.30, 0, 0.345)], 5)
    rays = 0
    for i in range(11):
        angle = math.radians(-60 + 30 * i)
        x, y = math.cos(angle), math.sin(angle)
        far = 0.48 if i % 2 else 0.44
        rays += limb([(x * 0.35, 1.30 + y * 0.35, -0.02), (x * far, 1.30 + y * far, -0.02)], [0.085, 0.058], 6)
    return softly(ball.paint(mix("sun", "coral", 0.2), mix("sun", "paper", 0.25)), 1.3, 1.8, 0.6) + softly(rays.paint(GLOW, GLOW), 1.2, 1.7) \
        + face(0.02, mix("coral", "petal", 0.5))


def daisy():
    flower = button(0, 0, 0, 0.09, 0.09, 0.06, 10).turn(yaw=180).paint("sun")
    for i in range(8):
        flower += blob([(0, 0.17, 0, 0.075), (0, 0.23, 0, 0.07)], 1).scale(z=0.4).turn(roll=45 * i).paint("paper" if i % 2 else mix("petal", "paper", 0.6))
    return flower


save(*figure("brova", "Brova", head(), daisy(), mix("grape", "ink", 0.3), "grape", "mint", mix("sun", "paper", 0.35), mix("mint", "ocean", 0.3)))
