namespace Bramblemane.Game;

/// <summary>Lets the models that hang under it at its start show through whatever stands in front of them.</summary>
public sealed class Set_Secondary_Material : Component
{
    /// <summary>One that extends "outline".</summary>
    [Authored]
    [Required]
    private Material? _behindObjectsGhostMaterial;

    protected override void OnStart()
    {
        Log.D("Setting secondary material!");
        Renderer[] models = [.. SceneObject.GetAllInChildren<SkinnedRenderer>(), .. SceneObject.GetAllInChildren<MeshRenderer>()];
        foreach (var model in models)
        {
            Log.OD(model.SceneObject, model.SceneObject.Name);
            model.SecondMaterial = _behindObjectsGhostMaterial;
        }

        Log.D("Done setting secondary material!");
    }
}
