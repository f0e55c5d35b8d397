/*
 * Runs one endless routine that reads the resting value of the eye's material once, then
 * alternates a quick closing and opening of the lid with a random pause.
 */
namespace Bramblemane.Game;

/// <summary>Lets eyes close for a moment now and then.</summary>
public sealed class Blinking : Component
{
    private const string Lid = "closed";
    private const float SecondsToClose = 0.07f;

    /// <summary>Seconds before the first time.</summary>
    [Authored]
    private float _after = 2;

    /// <summary>Seconds between two times.</summary>
    [Authored]
    private FloatRange _every = new(2.5f, 6);

    protected override void OnStart() => StartRoutine(CoBlink());

    private IEnumerator<Wait?> CoBlink()
    {
        if (Get<Renderer>()?.OwnMaterial() is not { } eye)
        {
            yield break;
        }

        var open = eye.GetNumber(Lid);
        yield return Wait.Seconds(_after);
        while (true)
        {
            for (var passed = 0f; passed < 2 * SecondsToClose; passed += Clock.Delta)
            {
                // The weight falls from 1 at 0 s to 0 at 0.07 s and rises again, so the lid goes
                // from its resting value to 1 and back.
                eye.SetNumber(Lid, float.Lerp(1, open, Math.Abs((passed / SecondsToClose) - 1)));
                yield return null;
            }

            // The loop ends before a step at 0.14 s is drawn, so the exact resting value is put
            // back here.
            eye.SetNumber(Lid, open);
            yield return Wait.Seconds(_every.Pick(Chance.Source));
        }
    }
}
