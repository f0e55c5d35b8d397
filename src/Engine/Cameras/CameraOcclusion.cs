using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Avoids occlusion of what a camera looks at: it ducks under roofs and crowns, comes nearer, and goes round where there is no
/// room behind. What only passes by, such as a trunk on a ride through a wood, is let pass.
/// </summary>
internal sealed class CameraOcclusion
{
    /// <summary>From less than this share of its usual distance it sees little but a back.</summary>
    private const float Comfortable = 0.45f;
    private const float Nearest = 0.8f;
    private const float Margin = 0.35f;
    private const float PassingSeconds = 0.25f;
    private const float CrowdedSeconds = 0.7f;

    /// <summary>Metres a second.</summary>
    private const float Hurry = 4;

    /// <summary>So near to the camera even a thin trunk fills the view.</summary>
    private const float TooNear = 1.2f;

    /// <summary>What a change of place must gain, in metres, so that the camera does not waver between two.</summary>
    private const float Gain = 0.7f;
    private const float SwingStep = 30;

    /// <summary>Looking for room all round takes many rays.</summary>
    private const int StepsBetweenChoices = 5;

    /// <summary>Of whoever is looked at.</summary>
    private const float HalfWidth = 0.25f;

    /// <summary>
    /// The two points at the target's sides are tested this far below its middle, because the top of a head above a wall
    /// is not enough to see.
    /// </summary>
    private const float DownToSides = 0.25f;

    private Surroundings? _surroundings;
    private Vector3 _target;
    private Vector3 _offset;
    private Stance _wanted;
    private Stance _stance;
    private double _freeAt;
    private double _clearAt;
    private float _share = 1;

    private enum View
    {
        Free,

        /// <summary>Hidden for a moment by what the target rides past.</summary>
        Passing,

        Blocked,

        /// <summary>The camera is within a rock or a house.</summary>
        Buried,
    }

    /// <summary>Where a camera that would like to stand at <paramref name="place"/> has a free view of <paramref name="target"/>, who stands at <paramref name="foot"/>.</summary>
    public Vector3 From(Vector3 foot, Vector3 target, Vector3 place, int mask, bool seesThroughTrees, bool atOnce)
    {
        var reach = Vector3.Distance(target, place);
        if (atOnce || _surroundings?.Covers(target, reach) != true)
        {
            _surroundings = new Surroundings(target, reach, mask, seesThroughTrees);
        }

        target = KeepUnderRoof(foot, target);
        var isHurrying = !atOnce && Vector3.Distance(target, _target) > Hurry * Clock.UnscaledDelta;
        (_target, _offset) = (target, place - target);

        var view = Judge(isHurrying, atOnce);
        if (view is View.Free or View.Passing)
        {
            _wanted = default;
        }
        else if (atOnce || Clock.Step % StepsBetweenChoices == 0)
        {
            _wanted = Choose();
        }

        Approach(view, atOnce);
        return target + (OffsetOf(_stance) * _share);
    }

    /// <summary>What is in the way of a camera at its usual place.</summary>
    private View Judge(bool isHurrying, bool atOnce)
    {
        var lacking = Lacking(default);
        if (lacking > 0)
        {
            if (IsBuried(_target + (OffsetOf(_stance) * _share)))
            {
                return View.Buried;
            }

            var isPassing = !atOnce && _wanted == default && _share > 0.95f && lacking > TooNear;
            return isPassing && Clock.UnscaledTime - _freeAt < PassingSeconds ? View.Passing : View.Blocked;
        }

        _freeAt = Clock.UnscaledTime;
        if (Clearness(_offset) == 1)
        {
            _clearAt = Clock.UnscaledTime;
            return View.Free;
        }

        // Riding past a house is no reason to look round it; stopping beside it is, and then at once, so that the view rests when the rider does.
        return isHurrying && _wanted == default && Clock.UnscaledTime - _clearAt < CrowdedSeconds ? View.Free : View.Blocked;
    }

    /// <summary>Eases towards the wanted stance, and as near to the target as the view from there asks for.</summary>
    private void Approach(View view, bool atOnce)
    {
        const float In = 0.2f;
        const float OutOfRock = 0.4f;
        const float Out = 0.03f;
        const float Round = 0.07f;
        _stance = atOnce ? _wanted : new Stance(float.Lerp(_stance.Swing, _wanted.Swing, Round), float.Lerp(_stance.Duck, _wanted.Duck, Round));

        var length = OffsetOf(_stance).Length();
        var missing = view == View.Passing ? 0 : Lacking(_stance);
        var share = missing == 0 ? 1 : MathF.Max(Nearest, length - missing - Margin) / length;
        _share = atOnce ? share : float.Lerp(_share, share, share > _share ? Out : view == View.Buried ? OutOfRock : In);
    }

    /// <summary>Where a vault comes down to a cave's floor, a point over the head lies in the rock, and from there all rock is out of sight.</summary>
    private Vector3 KeepUnderRoof(Vector3 foot, Vector3 target)
    {
        const float Chest = 1.1f;
        const float Below = 0.9f;

        // What is lower, such as the planks of a stile, is stepped over.
        var chest = foot + new Vector3(0, Chest, 0);
        var share = _surroundings!.FreeShare(chest, target);
        return share < 1 ? Vector3.Lerp(chest, target, share * Below) : target;
    }

    /// <summary>
    /// Within a rock or a house nothing of it is drawn but some slivers in the air. The first surface is then the same one from both ends,
    /// while a trunk in between has two. A single leaf has one as well, but does not hide both sides of the target.
    /// </summary>
    private bool IsBuried(Vector3 place)
    {
        var aside = Vector3.Transform(new Vector3(HalfWidth, 0, 0), Turn.Yaw(Turn.YawOf(place - _target)));
        return MeetsOneSurface(_target - aside, place) && MeetsOneSurface(_target + aside, place);
    }

    private bool MeetsOneSurface(Vector3 from, Vector3 to)
    {
        const float Same = 0.01f;
        var (there, back) = (_surroundings!.FreeShare(from, to), _surroundings.FreeShare(to, from));
        return there < 1 && (1 - there - back) * Vector3.Distance(from, to) < Same;
    }

    /// <summary>
    /// Stays behind while there is room, and else goes round no further than it must, by the side it is on. It crosses what is in its way
    /// only if no other place has room.
    /// </summary>
    private Stance Choose()
    {
        var side = _stance.Swing < 0 ? -1 : 1;
        var best = ChooseHeight(0);
        var comfortable = _offset.Length() * Comfortable;
        var needed = comfortable + (_wanted.Swing == 0 ? 0 : Gain);
        if (best.Room >= needed && CanReach(0, comfortable))
        {
            return best.Stance;
        }

        needed = comfortable + Gain;
        for (var swing = SwingStep; swing <= 180; swing += SwingStep)
        {
            foreach (var way in (ReadOnlySpan<int>)[side, -side])
            {
                var other = ChooseHeight(swing * way);
                if (other.Room >= needed && CanReach(other.Stance.Swing, comfortable))
                {
                    return other.Stance;
                }

                if (best.Room < needed && other.Room > best.Room)
                {
                    best = other;
                }
            }
        }

        return best.Stance;
    }

    /// <summary>Whether there is that much room all the way from where it stands. Else it would pass through a house, which fills the picture then.</summary>
    private bool CanReach(float swing, float room)
    {
        // Of where it stands: there it is already.
        const float Beside = 10;
        var back = _stance.Swing - swing;
        for (var passed = SwingStep; passed < MathF.Abs(back) - Beside; passed += SwingStep)
        {
            if (ChooseHeight(swing + MathF.CopySign(passed, back)).Room < room)
            {
                return false;
            }
        }

        return true;
    }

    private (Stance Stance, float Room) ChooseHeight(float swing)
    {
        var (high, low) = (new Stance(swing, 0), new Stance(swing, 1));
        var (above, below) = (RoomOf(high), RoomOf(low));
        return below > above + (_wanted.Duck > 0 ? 0 : Gain) ? (low, below) : (high, above);
    }

    private float RoomOf(Stance stance)
    {
        var offset = OffsetOf(stance);
        var free = offset.Length() - Lacking(stance);
        return free < Nearest ? free : free * Clearness(offset * (free / offset.Length()));
    }

    /// <summary>1 where the rest of the picture is free as well, and less the more of it is filled by what stands between the camera and the target's plane.</summary>
    private float Clearness(Vector3 offset)
    {
        const float Aside = 0.42f;
        const float Above = 0.2f;
        const float Feet = 1.2f;
        const float Near = 0.8f;
        const float Cost = 0.3f;
        var (place, length) = (_target + offset, offset.Length());
        var side = Vector3.Transform(new Vector3(length * Aside, 0, 0), Turn.Yaw(Turn.YawOf(offset)));
        var (up, feet) = (new Vector3(0, length * Above, 0), new Vector3(0, -Feet, 0));
        var filled = 0;
        foreach (var seen in (ReadOnlySpan<Vector3>)[side, -side, up + side, up - side, feet + (side / 4), feet - (side / 4)])
        {
            filled += _surroundings!.FreeShare(place, _target + seen) < Near ? 1 : 0;
        }

        return filled < 2 ? 1 : MathF.Max(0, 1 - (Cost * filled));
    }

    private Vector3 OffsetOf(Stance stance) =>
        Vector3.Transform(_offset with { Y = _offset.Y * (1 - stance.Duck) }, Turn.Yaw(stance.Swing));

    /// <summary>
    /// How much nearer the camera would have to come to see all of three points, the target's middle and its sides. With two it
    /// would stop as soon as it can look along a wall, and a post would hide who stands right behind it.
    /// </summary>
    private float Lacking(Stance stance)
    {
        var offset = OffsetOf(stance);
        var (place, below) = (_target + offset, _target - new Vector3(0, DownToSides, 0));
        var aside = Vector3.Transform(new Vector3(HalfWidth, 0, 0), Turn.Yaw(Turn.YawOf(offset)));
        var middle = _surroundings!.FreeShare(_target, place);
        var sides = MathF.Min(_surroundings.FreeShare(below - aside, place), _surroundings.FreeShare(below + aside, place));
        return offset.Length() * (1 - MathF.Min(middle, sides));
    }

    /// <summary>Degrees round the target, and from 0 to 1 down to its own height.</summary>
    private readonly record struct Stance(float Swing, float Duck);
}
