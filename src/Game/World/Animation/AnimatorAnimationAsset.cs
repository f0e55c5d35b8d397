namespace Bramblemane.Game;

/// <summary>Names something that an animated character can do, so that content can ask for it.</summary>
public sealed class AnimatorAnimationAsset : DataAsset
{
    public AnimationType Type;

    /// <summary>The animator's parameter; actions know theirs by their type.</summary>
    public string Id = "";

    /// <summary>The number of the action, or the value of the parameter.</summary>
    public int Value;

    public bool Boolean;

    /// <summary>Sets the parameter and shows the change in the same step.</summary>
    public void Activate(Animator animator)
    {
        switch (Type)
        {
            case AnimationType.Boolean:
                animator.SetBool(Id, Boolean);
                break;
            case AnimationType.Trigger:
                animator.SetTrigger(Id);
                break;
            case AnimationType.Integer:
                animator.SetInt(Id, Value);
                break;
            default:
                Log.OE(this, "Unsupported Activate Type:", Type);
                return;
        }

        animator.Update(0);
    }

    protected override void Check(ContentCheck check)
    {
        check.Require(Type != AnimationType.Undefined, nameof(Type), "must be said");
        check.Require(Id.Length > 0 || Type < AnimationType.Integer, nameof(Id), "must name the animator's parameter");
    }
}
